import { errorsEventStream } from '#app/ui/errors/errorsEventStream';
import { exceptionHandler } from '#app/ui/errors/FeatureExceptionHandlerBase';
import { shownOnce } from '#app/ui/walkthrough/shownOnce';
import { inject } from '#core/di/inject';
import { isCanceled } from '#core/tasks/CancellationToken';
import { CloudUserSettings } from '#framework/enums/CloudUserSettings';
import { GameErrorsEventType } from '#framework/enums/GameErrorsEventType';
import { EventStreamEventFactory } from '#framework/services/eventstream/EventStreamEventFactory';
import { IEventStream } from '#net/eventstream/IEventStream';
import type { VurevidEventStreamActions, VurevidEventStreamImpressions } from './vurevidTypes';

export class VurevidBusinessEventStream {
  private readonly eventStream = inject(IEventStream);

  trackDataState(text: string) {
    this.eventStream.write(EventStreamEventFactory.vurevidDataState(text));
  }

  impressionSuccess(impression: VurevidEventStreamImpressions) {
    this.eventStream.write(EventStreamEventFactory.legionImpressionSuccess(impression));
  }

  impressionFailed(impression: VurevidEventStreamImpressions) {
    this.eventStream.write(EventStreamEventFactory.legionImpressionFailed(impression));
  }

  action(action: VurevidEventStreamActions) {
    this.eventStream.write(EventStreamEventFactory.legionAction(action));
  }
}

export class VurevidErrorsEventStream extends errorsEventStream(GameErrorsEventType.Vurevid) {}

/** The services use it: `readonly handleError = reportErrors()`. The player is not bothered with these failures. */
export function reportErrors() {
  const errors = inject(VurevidErrorsEventStream);
  return (text: string, error: unknown) => {
    if (!isCanceled(error)) errors.logToEventStream(text, error);
  };
}

export class VurevidExceptionHandler extends exceptionHandler({
  type: GameErrorsEventType.Vurevid,
  feature: 'Team Race',
}) {}

// What was shown once, by the id of the run or cycle.

export class VurevidHowToPopupChecker extends shownOnce(
  CloudUserSettings.VurevidCurrentRunStartFlowShowed,
  'saveHowToPopupShown',
  'checkHowToPopupShown',
) {}
export class Vurevid2FinalResultsPopupChecker extends shownOnce(
  CloudUserSettings.Vurevid2RaceFinalResultsShown,
  'saveFinalResultsPopupShown',
  'checkFinalResultsPopupShown',
) {}
export class VurevidJointTutorialChecker extends shownOnce(
  CloudUserSettings.VurevidJointTutorialShown,
  'saveTutorialShown',
  'checkTutorialWasShown',
  true,
) {}
/** The run whose start was told by the widget's toaster. */
export class VurevidToasterShownChecker extends shownOnce(
  'VurevidNewMissionToasterShown',
  'saveNewMissionToasterFlowShown',
  'checkNewMissionToasterFlowWasShowed',
) {}
/** The run whose start was told by a popup. */
export class VurevidMissionStartedPopupChecker extends shownOnce(
  'VurevidMissionStartedPopupShown',
  'saveMissionStartedPopupShown',
  'checkMissionStartedPopupShown',
) {}
/** The run in which the player was told of having scored enough for the rewards. */
export class VurevidThresholdPassedFlowManager extends shownOnce(
  'VurevidThresholdPassedToasterShown',
  'saveThresholdPassedToasterFlowShownInfo',
  'checkThresholdPassedToasterShown',
) {}
/** The run whose end was told. */
export class Vurevid2MissionEndsPopupChecker extends shownOnce(
  'Vurevid2MissionEndsPopupShown',
  'saveMissionEndsPopupShowed',
  'checkMissionEndsPopupWasShowed',
) {}
