import { VurevidJointWidgetToasterController } from './vurevidToasterControllers';
import { VurevidWidgetControllerBase } from './VurevidWidgetControllerBase';
import { VurevidJointWidgetUiControl, VurevidWidgetContentUiControl } from './vurevidWidgetControls';

/** The widget of the first generation. */
export class VurevidJointWidgetController extends VurevidWidgetControllerBase {
  constructor() {
    super({
      view: VurevidJointWidgetUiControl,
      content: VurevidWidgetContentUiControl,
      toaster: VurevidJointWidgetToasterController,
    });
  }
}
