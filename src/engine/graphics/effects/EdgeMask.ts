import { DefaultDefines } from '../programs/programDefines';
import { effectKinds } from './EffectRegistrator';
import { MapEffect } from './MapEffect';

/** Shows the pixels where the map is above `factor`, with an edge that is soft by `smoothStep` to either side. */
export class EdgeMask extends MapEffect {
  static override readonly INT_TYPE = effectKinds.edgeMaskIntType;
  static override readonly INTERFACE_MASK = effectKinds.edgeMaskInterface;

  factor = 0.5;
  smoothStep = 0.05;
  protected readonly userDefine = DefaultDefines.EDGEMASK;
}
