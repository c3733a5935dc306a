import { defaultVideoUrlProvider } from '../common/video/videoUrlProviders';

export class DragonRunTutorialVideoUrlProvider extends defaultVideoUrlProvider((uris) =>
  uris.getDragonRunTutorialVideoUrl(),
) {}
export { DragonRunTutorialVideoUrlProvider as IDragonRunTutorialVideoUrlProvider };
