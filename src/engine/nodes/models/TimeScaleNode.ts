import { findModel, type ModelCollection } from '../../graphics/models/AbstractModel';
import { TimeScaleModel } from '../../graphics/models/TimeScaleModel';
import type { PropertyMap } from '../PropertyMap';
import { ModelNode } from './ModelNode';

const REAL_TIME = /* @__PURE__ */ TimeScaleModel.createIdentitySoundModel();

/** Speeds up or slows down all that moves below it. */
export class TimeScaleNode extends ModelNode {
  private readonly model = new TimeScaleModel();

  static override registerProperties(map: PropertyMap) {
    return super.registerProperties(map.registerMember('TimeScale', (node: TimeScaleNode) => node, 'timeScale', 1));
  }

  get timeScale() {
    return this.model.timeScale;
  }

  set timeScale(scale: number) {
    this.model.timeScale = scale;
    this.invalidate();
  }

  protected addModels(models: ModelCollection) {
    this.model.calculateWorldParams(findModel(models, TimeScaleModel) ?? REAL_TIME);
    models[TimeScaleModel.INT_TYPE] = this.model;
  }
}
