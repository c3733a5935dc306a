import { inject } from '#core/di/inject';
import { HttpContentManager } from '#engine/content/HttpContentManager';
import type { IContentManager } from '#engine/content/IContentManager';
import { SoundNode } from '#engine/nodes/media/SoundNode';
import { SoundSceneObject } from '#engine/nodes/media/SoundSceneObject';
import { ComponentLifeMode } from '#engine/nodes/nodeEnums';
import { Game } from '#engine/scene/Game';

/** Makes the node that plays a feature's background music, which loads over the network. */
abstract class SoundBgFactory<Sound extends SoundNode | SoundSceneObject> {
  protected abstract readonly soundClass: new (
    game: Game,
    content: IContentManager,
    lifeMode: ComponentLifeMode,
  ) => Sound;
  private readonly game = inject(Game);
  private readonly contentManagerFunc = inject.lazy(HttpContentManager);

  createResource(soundName: string): Sound {
    const sound = new this.soundClass(this.game, this.contentManagerFunc(), ComponentLifeMode.Auto);
    return Object.assign(sound, { id: 'SoundBg', soundName });
  }
}

export class SoundBgSceneObjectFactory extends SoundBgFactory<SoundSceneObject> {
  protected readonly soundClass = SoundSceneObject;
}
export class SoundBgNodeFactory extends SoundBgFactory<SoundNode> {
  protected readonly soundClass = SoundNode;
}
