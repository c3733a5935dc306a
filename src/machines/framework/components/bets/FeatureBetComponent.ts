import { inject } from '#core/di/inject';
import { ButtonNode } from '#engine/nodes/ButtonNode';
import { FeatureBetValue } from '#framework/api/slots/betRecords';
import { GameFeatureModel, GameFeatureType } from '../../core/answers/StartGameResponse';
import { SlotComponentBase } from '../../core/components/SlotComponentBase';
import { requiredNode } from '../requiredNode';
import { FeatureBetIndicatorConfig, FeatureBetIndicatorController } from './FeatureBetIndicatorController';
import { FeatureBetFakeReelsController } from './featureBetReels';

const plainBet = Object.assign(new GameFeatureModel(), { id: 0, value: 1 });

/** Each press on the indicator chooses the next feature bet. The game offers them by the rule `featureBet`. */
export class FeatureBetComponent extends SlotComponentBase {
  private readonly indicatorName = inject(FeatureBetIndicatorConfig).indicatorNodeName;
  private readonly indicator = inject(FeatureBetIndicatorController);
  private readonly fakeReels = inject.optional(FeatureBetFakeReelsController);

  override initialize() {
    const { betManager, slotScene } = this.machineEnvironment;
    const { gameFeatures, spinResponse } = this.startGameResponse;
    const offered = gameFeatures.filter(({ type }) => type === GameFeatureType.BetMultiplier);
    const values = offered.some(({ value }) => value === 1) ? offered : [plainBet, ...offered];
    betManager.featureBetValues = values.map(({ id, value, reels }) =>
      Object.assign(new FeatureBetValue(), { betId: id, betValue: value, reels }),
    );
    // A series that was left open goes on with its bet.
    const last = values.findIndex(({ value }) => value === spinResponse?.betMultiplier.value);
    this.choose(Math.max(0, last));
    const button = requiredNode(slotScene, ButtonNode, this.indicatorName);
    button.clicked.add(() => this.onIndicatorPressed(), this);
    const allow = (isAllowed: boolean) => {
      button.disabled = !isAllowed;
      button.transformModel.opacity = isAllowed ? 1 : 0.5;
    };
    // The machine may open in a series, before whose end it does not rest.
    allow(false);
    this.gameStateMachine.makeRequest.entering.add(() => allow(false), this);
    this.gameStateMachine.idle.entering.add(() => allow(true), this);
  }

  protected onIndicatorPressed() {
    const { betManager } = this.machineEnvironment;
    this.select((betManager.featureBetId + 1) % betManager.featureBetValues.length);
  }

  /** Also tells everybody of the new price. */
  protected select(featureBetId: number) {
    const { betManager } = this.machineEnvironment;
    this.choose(featureBetId);
    betManager.setClosestBet(betManager.featureValue, true);
  }

  protected choose(featureBetId: number) {
    const { betManager } = this.machineEnvironment;
    betManager.featureBetId = featureBetId;
    if (betManager.isDefaultFeatureBet) this.indicator.deactivate();
    else this.indicator.activate();
    this.fakeReels?.updateFakeReels();
  }
}
