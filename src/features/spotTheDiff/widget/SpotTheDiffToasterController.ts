import { ViewController } from '#app/ui/controllers/ViewController';
import { SceneUiControlBase } from '#app/ui/controls/SceneUiControlBase';
import { ui } from '#app/ui/controls/ui';
import { SidebarWidgetType } from '#framework/enums/SidebarWidgetType';
import type { IWidgetEventStream } from '../../common/sidebar/WidgetEventStreamFactory';
import { OpenSpotTheDiffEvent } from '../data/spotTheDiffModels';
import { SpotTheDiffExceptionHandler } from '../data/spotTheDiffServices';
import { spotTheDiffToaster } from '../SpotTheDiff.scene';

export class SidebarWidgetParams {
  constructor(
    readonly widgetType = SidebarWidgetType.None,
    readonly widgetEventStream?: IWidgetEventStream,
  ) {}
}

class SpotTheDiffToasterUiControl extends ui(SceneUiControlBase, spotTheDiffToaster, { playClicked: 'playBtn' }) {}

/** Tells beside the reels that the tiles suffice for the next stage, and leads there. */
export class SpotTheDiffToasterController extends ViewController<SpotTheDiffToasterUiControl> {
  constructor(private readonly parameters: SidebarWidgetParams) {
    super({ view: SpotTheDiffToasterUiControl, errors: SpotTheDiffExceptionHandler });
  }

  protected override async onInitializeAsync() {
    this.view.playClicked.add(() => {
      this.events.sendMessage(new OpenSpotTheDiffEvent());
      return this.parameters.widgetEventStream?.widgetAction('toaster clicked');
    }, this);
  }
}
