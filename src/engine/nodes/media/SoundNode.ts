import type { IContentManager } from '../../content/IContentManager';
import type { LoadAsyncContext } from '../../content/LoadAsyncContext';
import type { ModelCollection } from '../../graphics/models/AbstractModel';
import type { TransformModel } from '../../graphics/models/TransformModel';
import type { Game } from '../../scene/Game';
import type { GameTime } from '../../scene/GameTime';
import { AbstractNode } from '../AbstractNode';
import type { MethodMap } from '../MethodMap';
import type { ComponentLifeMode } from '../nodeEnums';
import type { PropertyMap } from '../PropertyMap';
import { NamedSound } from './NamedSound';

/** A sound of a scene. It ends with the node. */
export class SoundNode extends AbstractNode {
  soundName = '';
  private readonly sound: NamedSound;

  constructor(game: Game, contentManager?: IContentManager, lifeMode?: ComponentLifeMode) {
    super(game, lifeMode);
    this.sound = new NamedSound(game, contentManager);
  }

  static override registerProperties(map: PropertyMap) {
    return super.registerProperties(NamedSound.registerProperties(map));
  }

  static override registerMethods(map: MethodMap) {
    return super.registerMethods(NamedSound.registerMethods(map));
  }

  get soundPlayer() {
    return this.sound.player;
  }

  override extractSound() {
    return this.soundPlayer;
  }

  play() {
    this.soundPlayer.play();
  }

  stop() {
    this.soundPlayer.stop();
  }

  override update(gameTime: GameTime, parent: TransformModel, models: ModelCollection) {
    super.update(gameTime, parent, models);
    this.sound.inheritVolume(models);
  }

  protected override onLoadContent() {
    this.sound.load(this.soundName);
  }

  protected override onLoadContentAsync(context: LoadAsyncContext) {
    this.sound.loadAsync(context, this.soundName);
  }

  protected override onDeinitialize() {
    this.sound.unload();
  }

  protected override onDisposing(disposing: boolean) {
    this.soundPlayer.dispose();
    super.onDisposing(disposing);
  }
}
