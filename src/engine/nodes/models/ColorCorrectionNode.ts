import { ColorF } from '../../graphics/math/ColorF';
import { findModel, type ModelCollection } from '../../graphics/models/AbstractModel';
import { ColorCorrectionModel } from '../../graphics/models/ColorCorrectionModel';
import type { PropertyMap } from '../PropertyMap';
import { ShadingNode } from './ModelNode';

/** Changes brightness, contrast, saturation and hue of all below it, on top of what the nodes above it do. */
export class ColorCorrectionNode extends ShadingNode {
  readonly colorCorrectionModel = new ColorCorrectionModel();

  static override registerProperties(map: PropertyMap) {
    const model = (node: ColorCorrectionNode) => node.colorCorrectionModel;
    map
      .registerMember('Brightness', model, 'brightness', 0)
      .registerMember('Contrast', model, 'contrast', 1)
      .registerMember('Saturation', model, 'saturation', 1)
      .registerMember('Hue', model, 'hue', 0)
      .register(
        'ColorOffset',
        (node: ColorCorrectionNode, offset: ColorF) => model(node).colorOffset.copyFrom(offset),
        (node) => model(node).colorOffset.clone(),
        new ColorF(),
      );
    return super.registerProperties(map);
  }

  protected addModels(models: ModelCollection) {
    this.colorCorrectionModel.calculateWorldParams(findModel(models, ColorCorrectionModel));
    // The model does not tell when it changes, so it is looked at in every frame; the nodes below rest meanwhile.
    if (this.colorCorrectionModel.worldDirty) this.invalidate();
    else this.requestUpdate();
    models[ColorCorrectionModel.INT_TYPE] = this.colorCorrectionModel;
    this.chooseEffect(models);
  }
}
