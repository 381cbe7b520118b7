namespace Engine;

/// <summary>How serious a line of the log is; crash listeners store the numbers.</summary>
public enum LogLevel { Error = 0, Assert = 1, Warning = 2, Log = 3, Exception = 4 }
