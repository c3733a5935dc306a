import { answers, playerState } from '#standin/answers';
import { ConsentManagementApi } from './ConsentManagementApi';

export const consent = playerState('consent', () => ({ consentRequired: false }));

export default answers(ConsentManagementApi, { getConsentOfSessionAsync: (_fields, player) => player.state(consent) });
