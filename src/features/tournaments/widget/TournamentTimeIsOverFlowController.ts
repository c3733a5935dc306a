import { UiController } from '#app/ui/controllers/UiController';
import { inject } from '#core/di/inject';
import { Signal } from '#core/signals/Signal';
import { CountdownWrapper } from '#framework/util/CountdownWrapper';
import { TournamentStateTypes } from '../data/tournamentModels';
import { ITournamentsDataProvider } from '../data/TournamentsDataProvider';
import { endOfPhase } from '../icon/TournamentsLobbyIconUiControl';

/** Tells when the phase that is on has ended, apart for each phase. */
export class TournamentTimeIsOverFlowController extends UiController {
  readonly timeOverInActiveState = new Signal();
  readonly timeOverInThresholdState = new Signal();
  private readonly dataProvider = inject(ITournamentsDataProvider);
  private readonly countdown = this.owns(new CountdownWrapper());

  /** It has no result, and runs until its owner removes it. */
  protected override onStart() {
    const { currentTournamentState: state } = this.dataProvider;
    const end = endOfPhase(this.dataProvider);
    const isActive = state === TournamentStateTypes.Active;
    const over = isActive ? this.timeOverInActiveState : this.timeOverInThresholdState;
    if (end && end.getTime() > Date.now()) this.countdown.initialize(undefined, end, () => over.emit());
  }
}
