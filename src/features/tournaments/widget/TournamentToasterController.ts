import { ViewController } from '#app/ui/controllers/ViewController';
import { inject } from '#core/di/inject';
import type { SidebarWidgetType } from '#framework/enums/SidebarWidgetType';
import type { IWidgetEventStream } from '../../common/sidebar/WidgetEventStreamFactory';
import {
  OpenCurrentActiveTournamentPopupClickedEvent,
  TournamentsOpenHowToPopupEvent,
} from '../data/tournamentMessages';
import { ITournamentsDataProvider } from '../data/TournamentsDataProvider';
import { TournamentsExceptionHandler } from '../data/tournamentsReporting';
import { TournamentToasterUiControl } from './tournamentWidgetControls';

export class TournamentToasterParams {
  constructor(
    readonly widgetType: SidebarWidgetType,
    readonly widgetEventStream: IWidgetEventStream,
  ) {}
}

/** The card beside the widget, which tells of a new phase. */
export class TournamentToasterController extends ViewController<TournamentToasterUiControl> {
  private readonly dataProvider = inject(ITournamentsDataProvider);

  constructor(private readonly parameters: TournamentToasterParams) {
    super({ view: TournamentToasterUiControl, errors: TournamentsExceptionHandler });
  }

  setThresholdState() {
    const info = this.dataProvider.activeTournamentInfo;
    const missing = Math.max(0, (info?.scoreThreshold ?? 0) - (info?.score ?? 0));
    this.view.phaseStates_Threshold();
    this.tell(info?.joined ? 'Tournament' : 'Join now!', `${missing} more to reach the leaderboard`);
  }

  setActiveState() {
    const rank = this.dataProvider.activeTournamentInfo?.rank ?? 0;
    this.view.phaseStates_Active();
    this.tell('You are in!', `You stand in place ${rank} of the leaderboard. Climb on!`);
  }

  setFinishedState() {
    this.view.phaseStates_Finished();
    this.tell('Time is over', 'The next tournament begins soon');
  }

  protected override async onInitializeAsync() {
    this.view.howToClicked.add(() => this.open(new TournamentsOpenHowToPopupEvent(), 'how to'), this);
    this.view.openClicked.add(() => this.open(new OpenCurrentActiveTournamentPopupClickedEvent(), 'open'), this);
  }

  private open(message: object, action: string) {
    this.parameters.widgetEventStream.toasterAction(action);
    this.events.sendMessage(message);
  }

  private tell(title: string, message: string) {
    this.view.nodes.titleText.text = title;
    this.view.nodes.messageText.text = message;
  }
}
