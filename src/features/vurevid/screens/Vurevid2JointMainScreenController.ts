import type { VurevidParams } from './VurevidParams';
import { Vurevid2MainScreenUiControl } from './vurevidScreenControls';
import { VurevidTeamScreenController } from './VurevidTeamScreenController';

/** The page of a joint run in a cycle of the second generation. */
export class Vurevid2JointMainScreenController extends VurevidTeamScreenController {
  constructor(parameters: VurevidParams) {
    super(Vurevid2MainScreenUiControl, parameters);
  }
}
