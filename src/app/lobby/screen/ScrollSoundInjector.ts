import type { SoundNode } from '#engine/nodes/media/SoundNode';

/** Plays the sound of moving pages, again and again for as long as they move. */
export class ScrollSoundInjector {
  constructor(private readonly node: SoundNode) {}

  /** The lobby calls it in every frame in which the pages move. */
  onScroll() {
    const sound = this.node.extractSound();
    if (!sound?.isPlaying) sound?.play();
  }

  dispose() {
    this.node.extractSound()?.stop();
  }
}
