import type { IContentManager } from '../../content/IContentManager';
import type { LoadAsyncContext } from '../../content/LoadAsyncContext';
import type { ModelCollection } from '../../graphics/models/AbstractModel';
import type { Game } from '../../scene/Game';
import type { MethodMap } from '../MethodMap';
import type { ComponentLifeMode } from '../nodeEnums';
import { ContainerSceneObject } from '../older/ContainerSceneObject';
import type { PropertyMap } from '../PropertyMap';
import { NamedSound } from './NamedSound';

/** The sound of the older scenes. */
export class SoundSceneObject extends ContainerSceneObject {
  soundName = '';
  private readonly sound: NamedSound;

  constructor(game: Game, contentManager?: IContentManager, lifeMode?: ComponentLifeMode) {
    super(game, lifeMode);
    this.sound = new NamedSound(game, contentManager);
    this.addOwnership(this.sound.player);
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

  protected override processCustomModels(models: ModelCollection) {
    this.sound.inheritVolume(models);
    return models;
  }

  protected override onLoadContent() {
    super.onLoadContent();
    this.sound.load(this.soundName);
  }

  protected override onLoadContentAsync(context: LoadAsyncContext) {
    super.onLoadContentAsync(context);
    this.sound.loadAsync(context, this.soundName);
  }

  protected override onDeinitialize() {
    super.onDeinitialize();
    this.sound.unload();
  }
}
