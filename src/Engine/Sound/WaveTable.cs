namespace Engine;

/// <summary>One round of a wave, kept once for each octave so that no overtone passes what 44.1 kHz can carry.</summary>
sealed class WaveTable
{
    const int Size = 1024, Octaves = 9, Overtones = 256;

    readonly float[][] octaves = new float[Octaves][];

    /// <param name="level">How loud the n-th overtone is, 1 being the note itself; below 0 it runs the other way.</param>
    public WaveTable(Func<int, double> level)
    {
        for (int octave = 0; octave < Octaves; octave++)
            octaves[octave] = Make(level, Overtones >> octave);
    }

    /// <summary>A table of <see cref="Size"/> + 1 values for a note of this pitch.</summary>
    public float[] For(float hz)
    {
        int octave = 0;
        while (octave < Octaves - 1 && hz * (Overtones >> octave) > 16000)
            octave++;
        return octaves[octave];
    }

    /// <summary>The value at a phase that runs through all 32-bit numbers in one round.</summary>
    public static float At(float[] table, uint phase)
    {
        uint index = phase >> 22;
        float share = (phase & 0x3fffff) * (1f / 0x400000);
        return table[index] + (table[index + 1] - table[index]) * share;
    }

    static float[] Make(Func<int, double> level, int overtones)
    {
        var wave = new float[Size + 1];
        for (int n = 1; n <= overtones; n++)
        {
            double loud = level(n);
            if (Math.Abs(loud) < 1e-4)
                continue;
            for (int i = 0; i < Size; i++)
                wave[i] += (float)(loud * sines[i * n % Size]);
        }
        wave[Size] = wave[0];
        return wave;
    }

    static readonly double[] sines = [.. Enumerable.Range(0, Size).Select(i => Math.Sin(i * 2 * Math.PI / Size))];
}
