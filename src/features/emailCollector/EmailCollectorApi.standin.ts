import { FeatureType } from '#framework/enums/FeatureType';
import { answers, ErrorCodes, playerState } from '#standin/answers';
import { playable } from '#standin/features';
import { EmailCollectorApi } from './EmailCollectorApi';

export const collectedEmail = playerState('collectedEmail', () => ({ submitted: '', closings: 0 }));

export default [
  // Either answer switches the feature off, so that the player is asked only once.
  answers(EmailCollectorApi, {
    notifyClosedAsync: (_fields, player) => {
      player.state(collectedEmail).closings++;
      player.switchFeature(FeatureType.EmailCollector, false);
    },
    submitAsync: ({ email }, player) => {
      if (!email.includes('@')) player.refuse(ErrorCodes.BAD_REQUEST, 'no e-mail address');
      player.state(collectedEmail).submitted = email;
      player.switchFeature(FeatureType.EmailCollector, false);
    },
  }),
  playable({
    name: 'E-mail collector',
    where: 'It opens by itself in the lobby',
    way: ['EmailCollectorRegistrationPopup.submitBtn', 'EmailCollectorRegistrationPopup.closeBtn'],
    switches: [FeatureType.EmailCollector],
    isOff: true,
  }),
];
