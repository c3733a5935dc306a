const page = () => (globalThis as { document?: Partial<Document> }).document;

/** The page's full screen. Phones have none to switch. */
export class FullScreen {
  static get isSupported(): boolean {
    return !!page()?.fullscreenEnabled;
  }

  static get isOn(): boolean {
    return !!page()?.fullscreenElement;
  }

  /** Browsers allow it only shortly after a press. */
  static async setAsync(isOn: boolean) {
    if (isOn === FullScreen.isOn) return;
    await (isOn ? document.documentElement.requestFullscreen() : document.exitFullscreen());
  }

  /** The player can leave it with a key at any time. */
  static watch(listener: () => void) {
    document.addEventListener('fullscreenchange', listener);
    return { dispose: () => document.removeEventListener('fullscreenchange', listener) };
  }
}
