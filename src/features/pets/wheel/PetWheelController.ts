import { PrizeWheelUiControl } from '../../common/progress/wheel/PrizeWheelUiControl';
import { WheelScreenControllerBase } from '../../common/progress/wheel/WheelScreenControllerBase';
import type { PetWheelParameters } from '../data/petParameters';

/** The wheel of a milestone. */
export class PetWheelController extends WheelScreenControllerBase<PrizeWheelUiControl> {
  constructor(protected readonly parameters: PetWheelParameters) {
    super(PrizeWheelUiControl, parameters, parameters.type);
  }
}
