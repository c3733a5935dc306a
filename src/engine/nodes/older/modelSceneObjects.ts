import { findModel, type ModelCollection } from '../../graphics/models/AbstractModel';
import { ModelsRegistrator } from '../../graphics/models/ModelsRegistrator';
import { SoundModel } from '../../graphics/models/SoundModel';
import { VertexColorModel } from '../../graphics/models/VertexColorModel';
import { copyModels } from '../models/renderStateDrawing';
import { registerTextureFunction } from '../models/VertexColorNode';
import type { PropertyMap } from '../PropertyMap';
import { ContainerSceneObject } from './ContainerSceneObject';

/** Puts a model of its own into the collection that its children get. */
export abstract class ModelSceneObject extends ContainerSceneObject {
  private readonly ownModels = ModelsRegistrator.defaultModelsRegistrator.createCollection();

  protected abstract addModels(models: ModelCollection): void;

  protected override processCustomModels(models: ModelCollection) {
    this.addModels(copyModels(models, this.ownModels));
    return this.ownModels;
  }
}

export class VolumeSceneObject extends ModelSceneObject {
  readonly soundModel = new SoundModel();

  static override registerProperties(map: PropertyMap) {
    return super.registerProperties(map.registerMember('Volume', (object: VolumeSceneObject) => object, 'volume', 1));
  }

  get volume() {
    return this.soundModel.volume;
  }

  set volume(volume: number) {
    this.soundModel.volume = volume;
    this.invalidate();
  }

  protected addModels(models: ModelCollection) {
    this.soundModel.calculateWorldParams(findModel(models, SoundModel) ?? SoundModel.IDENTITY);
    models[SoundModel.INT_TYPE] = this.soundModel;
  }
}

export class VertexColorSceneObject extends ModelSceneObject {
  readonly vertexColorModel = new VertexColorModel();

  static override registerProperties(map: PropertyMap) {
    return super.registerProperties(registerTextureFunction(map));
  }

  protected addModels(models: ModelCollection) {
    models[VertexColorModel.INT_TYPE] = this.vertexColorModel;
  }
}
