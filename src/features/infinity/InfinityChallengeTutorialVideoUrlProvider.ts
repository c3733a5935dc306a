import { defaultVideoUrlProvider } from '../common/video/videoUrlProviders';

export class InfinityChallengeTutorialVideoUrlProvider extends defaultVideoUrlProvider((uris) =>
  uris.getInfinityChallengeVideoTutorialUrl(),
) {}
