import type { AbstractNode } from '#engine/nodes/AbstractNode';

/** Plays the sounds of a game by their keys. A key without a sound is silent. */
export abstract class ArcadeSoundsControllerBase<Key> {
  private sounds: ReadonlyMap<Key, AbstractNode> = new Map();

  protected setSounds(sounds: ReadonlyMap<Key, AbstractNode>) {
    this.sounds = sounds;
  }

  playSound(key: Key) {
    this.sounds.get(key)?.extractSound()?.play();
  }

  stopAllSounds() {
    for (const node of this.sounds.values()) node.extractSound()?.stop();
  }
}
