import { ICreateControllerCommand } from '#app/ui/controllers/ICreateControllerCommand';
import type { ViewSettings } from '#app/ui/controllers/ViewController';
import { withSettings } from '#app/ui/controllers/withSettings';
import { Popup } from '#app/ui/popups/Popup';
import type { PopupLayoutBase } from '#app/ui/popups/PopupLayoutBase';
import { inject } from '#core/di/inject';
import type { Signal } from '#core/signals/Signal';
import { LockWithCancellation } from '#core/tasks/LockWithCancellation';
import { howToPlay } from '../../common/tutorials/HowToPlayPopup';
import { ITournamentsDataProvider } from '../data/TournamentsDataProvider';
import { TournamentsExceptionHandler } from '../data/tournamentsReporting';
import { TournamentsTutorialUiControl } from './tournamentPopupControls';

type TournamentsPopupView = PopupLayoutBase<any> & { readonly infoClicked: Signal; readonly closeClicked: Signal };

export class TournamentsHowToPopupController extends howToPlay({
  view: TournamentsTutorialUiControl,
  pages: 3,
  errors: TournamentsExceptionHandler,
}) {}

/** The base of the popups of a tournament. Each shows the rules over itself, and fills its view before it opens. */
abstract class TournamentsPopupControllerBase<V extends TournamentsPopupView> extends Popup<V> {
  protected readonly tournamentsDataProvider = inject(ITournamentsDataProvider);
  private readonly createControllerCommand = inject(ICreateControllerCommand);
  private readonly infoLock = this.owns(new LockWithCancellation());

  protected abstract initializeAdditionalScreenInfoAsync(): Promise<void>;

  protected override async onInitializeAsync() {
    this.view.infoClicked.add(this.onInfoButtonClicked, this, 'Could not show the rules of the tournament');
    this.view.closeClicked.add(this.view.dismiss, this.view);
    await this.initializeAdditionalScreenInfoAsync();
  }

  /** A second press while the rules are open does nothing. */
  protected async onInfoButtonClicked() {
    using _ = this.infoLock.firstOnly();
    await this.createControllerCommand.createAndAddControllerAsync(TournamentsHowToPopupController, { parent: this });
  }
}

/** `class TournamentsWelcomePopupController extends tournamentsPopup(TournamentsWelcomePopupUiControl) {}` */
export const tournamentsPopup = <V extends TournamentsPopupView>(view: ViewSettings<V>['view']) =>
  withSettings(TournamentsPopupControllerBase<V>, { view, errors: TournamentsExceptionHandler });
