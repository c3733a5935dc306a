import { ProgressiveChestStatuses, ProgressiveChestConfigResponse } from '#framework/api/album/ProgressiveChestApi';
import { progressiveChest, describeChests } from '#framework/api/album/ProgressiveChestApi.standin';
import { bundles } from '#framework/api/rewards/BundlesApi.standin';
import { putWidgetFirst } from '#framework/api/sidebar/SidebarWidgetsApi.standin';
import { FeatureType } from '#framework/enums/FeatureType';
import { SidebarWidgetType } from '#framework/enums/SidebarWidgetType';
import { SkuId } from '#framework/enums/SkuId';
import { type Spin, onSpin, playable, intoMachine } from '#standin/features';
import { ProgressiveChestProgressAchievedEvent } from './progressiveChestModels';

const leastProgress = 1;
/** Higher bets fill a chest faster. */
const progressOf = ({ totalBet }: Spin) =>
  leastProgress + [250, 2500, 5000, 20_000].filter((bet) => bet <= totalBet).length;

export default [
  onSpin((player, spin) => {
    const state = progressiveChest(player);
    const before = describeChests(player);
    if (before.challengeStatus !== ProgressiveChestStatuses.ACTIVE_CHALLENGE_STATUS) return;
    // Each chest of the row is the album's next better one.
    for (const { index, bundleId } of before.milestones) {
      const skuData = { packageId: index + 1, triggerType: 'PROGRESSIVE_CHEST' };
      player.state(bundles)[bundleId] = [{ skuId: SkuId.Collectibles, skuData }];
    }
    const isFirst = state.claimed + state.progress === 0;
    state.progress += progressOf(spin);
    const after = describeChests(player);
    if (isFirst || after.challengeStatus !== before.challengeStatus) {
      player.push(ProgressiveChestConfigResponse.KEY, after);
    } else {
      player.push(ProgressiveChestProgressAchievedEvent.KEY, { laneId: after.laneId, progress: state.progress });
    }
  }),
  playable({
    name: 'Progressive chest',
    level: 5,
    where: `The chest at the right of any machine. ${100 / leastProgress} spins fill it, and fewer with a higher bet.`,
    way: [
      ...intoMachine,
      'ProgressiveChestWidget.widgetBtn',
      'ProgressiveChestWelcomePopup.okBtn',
      { press: 'ProgressiveChestItem.chestBtn', index: 3 },
      'ProgressiveChestMapPopup.closeBtn',
      { spins: 1 },
      'ProgressiveChestWidget.claimBtn',
      'VudavEzozodPotPopup.openBtn',
      'VudavEzozodPotPopup.collectBtn',
      'ProgressiveChestMapPopup.infoBtn',
      'ProgressiveChestTutorial.okBtn',
      'ProgressiveChestMapPopup.closeBtn',
    ],
    switches: [FeatureType.ProgressiveChestFeature],
    show(player) {
      Object.assign(progressiveChest(player), { claimed: 1, progress: 100 - leastProgress });
      putWidgetFirst(player, SidebarWidgetType.ProgressiveChest);
    },
  }),
];
