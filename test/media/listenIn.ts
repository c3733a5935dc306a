/** Runs in the page, before its scripts: puts a meter before the speakers, which `loudest()` reads and sets back. */
export function listenIn() {
  let loudest = 0;
  const contexts: AudioContext[] = [];
  globalThis.AudioContext = class extends AudioContext {
    constructor() {
      super();
      contexts.push(this);
      // It holds two thirds of a second, so that a busy page misses nothing.
      const meter = new AnalyserNode(this, { fftSize: 32_768 });
      const samples = new Float32Array(meter.fftSize);
      meter.connect(this.destination);
      Object.defineProperty(this, 'destination', { value: meter });
      setInterval(() => {
        if (this.state !== 'running') return;
        meter.getFloatTimeDomainData(samples);
        for (const sample of samples) loudest = Math.max(loudest, sample);
      }, 30);
    }
  };
  const ear: Ear = {
    state: () => contexts[0]?.state,
    async loudest() {
      await new Promise((resolve) => setTimeout(resolve, 250));
      const heard = loudest;
      loudest = 0;
      return heard < 0.001 ? 0 : heard;
    },
  };
  Object.assign(globalThis, { ear });
}

export interface Ear {
  state(): AudioContextState | undefined;
  loudest(): Promise<number>;
}
