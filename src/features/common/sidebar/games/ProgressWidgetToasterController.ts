import { ViewController } from '#app/ui/controllers/ViewController';
import { inject } from '#core/di/inject';
import { Signal } from '#core/signals/Signal';
import { whenAll } from '#core/tasks/tasks';
import { ILoadImageHelper } from '#framework/assets/images/ILoadImageHelper';
import type { SidebarWidgetType } from '#framework/enums/SidebarWidgetType';
import type { IWidgetEventStream } from '../WidgetEventStreamFactory';
import type { ToasterAssets } from '../widgetRecords';
import { ProgressWidgetToasterUiControl } from './gamesWidgetControls';

export class ProgressWidgetToasterParams {
  constructor(
    readonly gameId: number,
    readonly allowPlay: boolean,
    readonly assets: ToasterAssets,
    readonly widgetType: SidebarWidgetType,
    readonly widgetEventStream: IWidgetEventStream,
  ) {}
}

export class ProgressWidgetToasterController extends ViewController<ProgressWidgetToasterUiControl> {
  readonly playClicked = new Signal();
  private readonly images = this.owns(inject(ILoadImageHelper));

  constructor(private readonly parameters: ProgressWidgetToasterParams) {
    super({ view: ProgressWidgetToasterUiControl });
  }

  setAllowPlay(allowPlay: boolean) {
    const { labelText, toasterFullLabelText } = this.parameters.assets;
    this.view.nodes.labelText.text = (allowPlay && toasterFullLabelText) || labelText;
    if (allowPlay) this.view.playBtn_Up();
    else this.view.playBtn_Dis();
  }

  protected override async onInitializeAsync() {
    const { view, images, disposeToken } = this;
    const { assets, allowPlay, widgetEventStream } = this.parameters;
    this.setAllowPlay(allowPlay);
    view.playClicked.add(() => widgetEventStream.toasterAction('play'), this);
    view.playClicked.add(() => this.playClicked.emit(), this);
    await whenAll([
      images.loadImageAsync(view.nodes.logoHolder, assets.logoImageUrl, disposeToken),
      images.loadImageAsync(view.nodes.buttonImageHolder, assets.mainButtonImageUrl, disposeToken),
    ]);
  }
}
