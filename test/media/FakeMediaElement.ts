/** As much of a media element as the engine uses. Its events come in a later turn, as those of a page do. */
export class FakeMediaElement {
  src = '';
  paused = true;
  ended = false;
  seeking = false;
  currentTime = 0;
  duration = 10;
  readyState = 4;
  videoWidth = 64;
  videoHeight = 32;
  error: { code: number; message?: string } | null = null;
  /** The name with which it refuses to play. */
  refusal: string | undefined;

  static create(given: Partial<FakeMediaElement> & Record<string, unknown> = {}) {
    return Object.assign(new FakeMediaElement(), given) as unknown as FakeElement;
  }

  get currentSrc() {
    return this.src;
  }

  async play() {
    if (this.refusal) throw Object.assign(new Error(), { name: this.refusal });
    this.paused = false;
    this.raise('playing');
  }

  pause() {
    if (!this.paused) this.raise('pause');
    this.paused = true;
  }

  load() {}

  raise(event: string) {
    setTimeout(() => (Reflect.get(this, `on${event}`) as (() => void) | undefined)?.(), 0);
  }
}
export type FakeElement = Omit<HTMLVideoElement, keyof FakeMediaElement> & FakeMediaElement & HTMLVideoElement;
