import { ViewController } from '#app/ui/controllers/ViewController';
import { SceneUiControlBase } from '#app/ui/controls/SceneUiControlBase';
import { ui } from '#app/ui/controls/ui';
import { inject } from '#core/di/inject';
import { whenAll } from '#core/tasks/tasks';
import { ILoadImageHelper } from '#framework/assets/images/ILoadImageHelper';
import { SidebarWidgetType } from '#framework/enums/SidebarWidgetType';
import type { IWidgetEventStream } from '../../common/sidebar/WidgetEventStreamFactory';
import {
  type ToasterAssets,
  type ZirirUvireProgressParams,
  ZirirUvireWidgetActionType,
  ZirirUvireWidgetActionTypeTools,
} from '../../common/sidebar/widgetRecords';
import {
  RunZirirUvireClickedEvent,
  type ZirirUvireCodeProgress,
  type ZirirUvireProgressInfo,
} from '../data/zirirUvireModels';
import { ZirirUvireExceptionHandler } from '../data/zirirUvireServices';
import { zirirUvireToaster, zirirUvireWidgetProgress } from '../ZirirUvire.scene';

class ZirirUvireWidgetProgressUiControl extends ui(SceneUiControlBase, zirirUvireWidgetProgress) {}

/** The digits that are cracked, over the bar of the next one. */
export class ZirirUvireWidgetProgressController extends ViewController<ZirirUvireWidgetProgressUiControl> {
  constructor(private readonly parameters: ZirirUvireProgressParams<ZirirUvireCodeProgress>) {
    super({ view: ZirirUvireWidgetProgressUiControl });
  }

  protected override async onInitializeAsync() {
    this.showCode(this.parameters.progressInfo);
  }

  showCode(code: ZirirUvireCodeProgress) {
    this.parameters.update(code, code.codeValues.length);
    const { bar, codeText } = this.view.nodes;
    const isComplete = code.codeValues.length >= code.codeLength;
    bar.numeric.setValues(0, isComplete ? 100 : code.digitProgress, 100);
    codeText.text = code.codeValues.join('').padEnd(code.codeLength, '*');
  }
}

export class ZirirUvireToasterParams {
  constructor(
    readonly assets: ToasterAssets,
    public progressInfo: ZirirUvireProgressInfo,
    readonly widgetType = SidebarWidgetType.None,
    readonly widgetEventStream?: IWidgetEventStream,
  ) {}

  updateProgressInfo(info: ZirirUvireProgressInfo) {
    this.progressInfo = info;
  }
}
class ZirirUvireToasterUiControl extends ui(SceneUiControlBase, zirirUvireToaster, { playClicked: 'playBtn' }) {}

/** Leads to the map, and counts down the booster. */
export class ZirirUvireToasterController extends ViewController<ZirirUvireToasterUiControl> {
  private readonly images = this.owns(inject(ILoadImageHelper));

  constructor(private readonly parameters: ZirirUvireToasterParams) {
    super({ view: ZirirUvireToasterUiControl, errors: ZirirUvireExceptionHandler });
  }

  protected override async onInitializeAsync() {
    const { view, images, disposeToken } = this;
    const { assets, widgetEventStream } = this.parameters;
    this.updateProgressInfo(this.parameters.progressInfo);
    view.playClicked.add(() => {
      widgetEventStream?.toasterAction(ZirirUvireWidgetActionTypeTools.toText(ZirirUvireWidgetActionType.GoToVegas));
      this.events.sendMessage(new RunZirirUvireClickedEvent());
    }, this);
    await whenAll([
      images.loadImageAsync(view.nodes.logoHolder, assets.logoImageUrl, disposeToken),
      images.loadImageAsync(view.nodes.buttonImageHolder, assets.mainButtonImageUrl, disposeToken),
    ]);
  }

  updateProgressInfo(info: ZirirUvireProgressInfo) {
    this.parameters.updateProgressInfo(info);
    const isReady = info.isSafeReadyForOpening || info.isSecretSafeNotOpened;
    this.view.nodes.labelText.text = isReady ? 'A safe stands open. Rob it!' : this.parameters.assets.labelText;
  }

  updateBoosterTimer(text: string) {
    this.view.nodes.boosterText.text = text && `Booster: ${text}`;
  }
}
