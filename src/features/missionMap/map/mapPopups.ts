import { ui } from '#app/ui/controls/ui';
import { popup } from '#app/ui/popups/Popup';
import { PopupV3Layout } from '#app/ui/popups/PopupV3Layout';
import { walkthrough } from '#app/ui/walkthrough/WalkthroughController';
import { inject } from '#core/di/inject';
import type { CancellationToken } from '#core/tasks/CancellationToken';
import { whenAll } from '#core/tasks/tasks';
import type { MissionInfo } from '../../common/missions/missionModels';
import { howToPlay } from '../../common/tutorials/HowToPlayPopup';
import { ZuviZezoravavExceptionHandler } from '../data/missionMapErrors';
import { IZuviZezoravavGameData } from '../data/ZuviZezoravavGameDataService';
import {
  ZuviZezoravavDifficultyType,
  ZuviZezoravavMissionExtensions as extensions,
} from '../data/ZuviZezoravavMissionExtensions';
import { zuviZezoravavDifficultyPopup, zuviZezoravavInfo, zuviZezoravavMapHint } from '../MissionMap.scene';
import { ZuviZezoravavRewardsBuilder } from '../rewards/ZuviZezoravavRewardsBuilder';
import type { ZuviZezoravavStationUiControl } from './ZuviZezoravavMapUiControl';

export class ZuviZezoravavInfoUiControl extends ui(PopupV3Layout, zuviZezoravavInfo) {}
export class ZuviZezoravavInfoPopupController extends howToPlay({ view: ZuviZezoravavInfoUiControl, pages: 4 }) {}

// The first visit

export const MAP_TUTORIAL = 'adventure-quest-tutorial-info';

export class ZuviZezoravavWalkthroughParams {
  constructor(readonly activeMachineItem: ZuviZezoravavStationUiControl) {}
}
export class ZuviZezoravavMapHintUiControl extends ui(PopupV3Layout, zuviZezoravavMapHint) {}

/** Leads the player to the first station. Its press opens the goals, as it always does. */
export class ZuviZezoravavMapWalkthroughController extends walkthrough({
  view: ZuviZezoravavMapHintUiControl,
  tutorial: MAP_TUTORIAL,
}) {
  readonly stepsActions = [this.pressStationAsync];

  constructor(private readonly parameters: ZuviZezoravavWalkthroughParams) {
    super();
  }

  private async pressStationAsync(token: CancellationToken) {
    const { activeMachineItem } = this.parameters;
    this.highlight(activeMachineItem.nodes.stationBtn);
    await this.waitForPressAsync(activeMachineItem.stationClicked, token);
    await this.completeStepAsync();
  }
}

// The missions on offer

export class ZuviZezoravavDifficultyUiControl extends ui(
  PopupV3Layout<ZuviZezoravavDifficultyType | undefined>,
  zuviZezoravavDifficultyPopup,
) {
  showMission(place: number, mission: MissionInfo | undefined) {
    const { missions, levels, levelTexts, chooseBtns } = this.nodes;
    missions[place]!.postStateMachineEvent(mission ? 'Show' : 'Hide');
    if (!mission) return;
    const difficulty = extensions.getMissionDifficulty(mission) ?? ZuviZezoravavDifficultyType.Easy;
    const name = ZuviZezoravavDifficultyType[difficulty] as keyof typeof ZuviZezoravavDifficultyType;
    levels[place]!.postStateMachineEvent(name);
    levelTexts[place]!.text = name;
    chooseBtns[place]!.clicked.add(() => this.close(difficulty), this);
  }
}

/** Offers the missions by their difficulty, with what their stations and the end of the way give. */
export class ZuviZezoravavDifficultyPopupController extends popup({
  view: ZuviZezoravavDifficultyUiControl,
  errors: ZuviZezoravavExceptionHandler,
}) {
  private readonly data = inject(IZuviZezoravavGameData);
  private readonly rewards = this.owns(inject.factory(ZuviZezoravavRewardsBuilder)());

  protected override async onInitializeAsync() {
    const { view, data } = this;
    const missions = data.preview?.missions ?? [];
    view.nodes.closeBtn.clicked.add(view.dismiss, view);
    await whenAll(view.nodes.missions.map((_card, place) => this.showMissionAsync(place, missions[place])));
  }

  private async showMissionAsync(place: number, mission: MissionInfo | undefined) {
    const { view, rewards } = this;
    view.showMission(place, mission);
    if (!mission) return;
    const { stationRewardHolders, dividerHolders, mapRewardHolders } = view.nodes;
    const milestones = extensions.inOrder(mission.milestones);
    await whenAll([
      rewards.showRewardAsync(stationRewardHolders[place]!, milestones[0]?.reward),
      rewards.addRewardDividerAsync(dividerHolders[place]!),
      rewards.showMapRewardAsync(mapRewardHolders[place]!, milestones.at(-1)?.reward),
    ]);
  }
}
