import type { IPlayback } from '../../audio/SoundResource';

export enum NativeResourceType {
  Other,
  Image,
  Sound,
  Video,
  Text,
  Font,
}

/** What the shell gives for a file of its cache. A picture also has its size, and a video is an element. */
export interface NativeResource {
  readonly type: NativeResourceType;
  readonly id: number;
  dispose?(): void;
}

/** What the engine needs of the bridge to the phone shell. */
export interface INativeShell {
  readonly isWebpSupported: boolean;
  preloadResource(url: string, type: NativeResourceType, done: (httpStatus: number) => void): void;
  openResource(url: string, type: NativeResourceType, clone?: boolean): NativeResource | null | undefined;
  /** Returns nothing where the shell cannot play it. */
  playSound(id: number, volume: number, loop: boolean, ended: () => void): IPlayback | undefined;
  showInput(inputType: number, onKeyboardHeightChanged: (height: number) => void): void;
  hideInput(): void;
  setBackButtonCallback?(pressed: () => void): void;
  vibrate(type: number): void;
}

/** The preloader shares the rendering context, and raises this on the game view whenever it has changed its states. */
export const contextUsedEvent = 'contextUsed';

/** It is there only where `isNative()` holds. */
export const nativeShell = () => (globalThis as unknown as { __native: INativeShell }).__native;
