import { type AuthenticationState, NotAuthenticated } from '#framework/services/session/sessionEvents';
import { type IRule, RuleEvaluator } from '../../common/util/RuleEvaluator';
import { type ContestInGamePanel, ContestPanelState } from './ContestInGamePanel';

/** What decides which face the panel shows. */
export interface ContestPanelStateInput {
  readonly hasContestsSettings: boolean;
  readonly saContestsEnableSegment: boolean;
  readonly saContestsEnableSettings: boolean;
  readonly isLimitedByLevel: boolean;
  readonly authenticationState: AuthenticationState;
  readonly isContestRunning: boolean;
}

export class ContestPanelRule implements IRule<ContestPanelStateInput> {
  constructor(
    private readonly priority: number,
    readonly isMatch: (input: ContestPanelStateInput) => boolean,
    readonly execute: () => void,
  ) {}

  getPriority() {
    return this.priority;
  }
}

/** The panel itself tells a running contest's figures, so its rule changes nothing. */
export function contestPanelStateEvaluator(panel: ContestInGamePanel) {
  const showNoRunning = () => panel.showMessage(ContestPanelState.NoRunning);
  const evaluator = new RuleEvaluator<ContestPanelRule, ContestPanelStateInput>(
    new ContestPanelRule(9, () => true, showNoRunning),
    true,
  );
  const isClosed = (input: ContestPanelStateInput) =>
    !input.hasContestsSettings || !input.saContestsEnableSegment || !input.saContestsEnableSettings;
  const rules: [isMatch: ContestPanelRule['isMatch'], execute: () => void][] = [
    [isClosed, showNoRunning],
    [
      ({ authenticationState }) => authenticationState === NotAuthenticated,
      () => panel.showMessage(ContestPanelState.Login),
    ],
    [({ isLimitedByLevel }) => isLimitedByLevel, () => panel.showMessage(ContestPanelState.ComingSoon)],
    [({ isContestRunning }) => isContestRunning, () => {}],
  ];
  for (const [priority, [isMatch, execute]] of rules.entries()) {
    evaluator.addRule(new ContestPanelRule(priority, isMatch, execute));
  }
  return evaluator;
}
