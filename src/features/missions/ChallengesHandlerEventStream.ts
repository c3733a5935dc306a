import { inject } from '#core/di/inject';
import { ChallengesGroup } from '#framework/api/challenges/ChallengesGroup';
import { EventStreamEventFactory } from '#framework/services/eventstream/EventStreamEventFactory';
import { IEventStream } from '#net/eventstream/IEventStream';
import type { ChallengeInfo } from '../common/quests/ChallengeInfo';

export class ChallengesHandlerEventStream {
  private readonly eventStream = inject(IEventStream);

  /** Tells whether the challenge of the machine stands beside its reels. There may be none. */
  onIndicatorShow(info: ChallengeInfo | undefined, isShown: boolean) {
    const group = ChallengesGroup[info?.group ?? ChallengesGroup.Undefined];
    const message = isShown ? 'IndicatorShown' : 'IndicatorNotShown';
    this.eventStream.write(
      EventStreamEventFactory.featureInformation('Challenges', group, message, String(info?.challengeId ?? '')),
    );
  }
}
