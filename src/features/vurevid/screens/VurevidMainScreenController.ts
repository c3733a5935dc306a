import type { VurevidParams } from './VurevidParams';
import { VurevidMainScreenUiControl } from './vurevidScreenControls';
import { VurevidTeamScreenController } from './VurevidTeamScreenController';

/** The page of a regular cycle. */
export class VurevidMainScreenController extends VurevidTeamScreenController {
  constructor(parameters: VurevidParams) {
    super(VurevidMainScreenUiControl, parameters);
  }
}
