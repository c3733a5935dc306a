import type { SoundPlayer } from '../../audio/SoundPlayer';
import { SoundResource } from '../../audio/SoundResource';
import { VoiceCategory } from '../../audio/VoiceCategory';
import type { IContentManager } from '../../content/IContentManager';
import type { LoadAsyncContext } from '../../content/LoadAsyncContext';
import { findModel, type ModelCollection } from '../../graphics/models/AbstractModel';
import { SoundModel } from '../../graphics/models/SoundModel';
import type { Game } from '../../scene/Game';
import type { MethodMap } from '../MethodMap';
import type { PropertyMap } from '../PropertyMap';

interface SoundHolder {
  soundName: string;
  readonly soundPlayer: SoundPlayer;
}

/** The player of a node, and the loading of its sound; the same in both generations of nodes. */
export class NamedSound {
  readonly player: SoundPlayer;

  constructor(
    game: Game,
    private readonly contentManager: IContentManager | undefined,
  ) {
    this.player = game.audioDevice.createSoundPlayer(game.audioSupport);
  }

  static registerProperties(map: PropertyMap) {
    const player = (node: SoundHolder) => node.soundPlayer;
    return map
      .registerMember('SoundName', (node: SoundHolder) => node, 'soundName')
      .registerMember('Loop', player, 'loop', false)
      .registerMember('Volume', player, 'volume', 1)
      .registerMember('Category', player, 'category', VoiceCategory.Effect);
  }

  static registerMethods(map: MethodMap) {
    return map
      .register('Play', (node: SoundHolder) => node.soundPlayer.play())
      .register('Stop', (node: SoundHolder) => node.soundPlayer.stop());
  }

  load(name: string) {
    if (name) this.player.soundResource = this.contentManager?.load(SoundResource, name);
  }

  loadAsync(context: LoadAsyncContext, name: string) {
    const { contentManager, player } = this;
    if (contentManager) context.load(contentManager, SoundResource, name, (sound) => (player.soundResource = sound));
  }

  unload() {
    this.player.stop();
    this.player.soundResource = undefined;
  }

  inheritVolume(models: ModelCollection) {
    this.player.worldVolume = findModel(models, SoundModel)?.worldVolume ?? 1;
  }
}
