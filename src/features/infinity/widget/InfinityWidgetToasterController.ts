import { ViewController } from '#app/ui/controllers/ViewController';
import { SceneUiControlBase } from '#app/ui/controls/SceneUiControlBase';
import { ui } from '#app/ui/controls/ui';
import { inject } from '#core/di/inject';
import { Signal } from '#core/signals/Signal';
import { TypeExtensions } from '#engine/text/TypeExtensions';
import type { ChallengeMission } from '#framework/api/challenges/Challenge';
import { ILoadImageHelper } from '#framework/assets/images/ILoadImageHelper';
import type { SidebarWidgetType } from '#framework/enums/SidebarWidgetType';
import type { IWidgetEventStream } from '../../common/sidebar/WidgetEventStreamFactory';
import { infinityWidgetToaster } from '../popups/InfinityPopups.scene';
import type { InfinityToasterAssets } from './ChallengeContentProvider';

export class InfinityWidgetToasterParams {
  constructor(
    readonly assets: InfinityToasterAssets,
    readonly widgetType: SidebarWidgetType,
    readonly widgetEventStream: IWidgetEventStream,
  ) {}
}

class InfinityWidgetToaster extends ui(SceneUiControlBase, infinityWidgetToaster, {
  playClicked: 'playBtn',
  skipClicked: 'skipBtn',
}) {}

/** Tells of the mission, which it can skip, or that the way is free. */
export class InfinityWidgetToasterController extends ViewController<InfinityWidgetToaster> {
  readonly playClicked = new Signal();
  readonly skipClicked = new Signal();
  private readonly images = this.owns(inject(ILoadImageHelper));

  constructor(private readonly parameters: InfinityWidgetToasterParams) {
    super({ view: InfinityWidgetToaster });
  }

  setMission(mission: ChallengeMission | undefined) {
    const { labelText, skipStates } = this.view.nodes;
    const goal = TypeExtensions.toCommaSeparatedString(mission?.value ?? 0);
    labelText.text = mission ? (mission.description ?? '').replace('{0}', goal) : 'The way is free. Move on!';
    skipStates.postStateMachineEvent(mission ? 'Show' : 'Hide');
  }

  protected override async onInitializeAsync() {
    const { view, images, disposeToken } = this;
    view.playClicked.add(this.playClicked.emit, this.playClicked);
    view.skipClicked.add(this.skipClicked.emit, this.skipClicked);
    await images.loadImageAsync(view.nodes.logoHolder, this.parameters.assets.toasterLogoImageUrl, disposeToken);
  }
}
