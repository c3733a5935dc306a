import { defaultVideoUrlProvider } from '../common/video/videoUrlProviders';

export class DepositBoxFinishCollectVideoUrlProvider extends defaultVideoUrlProvider((uris) =>
  uris.getDepositBoxFinishCollectUrl(),
) {}
export { DepositBoxFinishCollectVideoUrlProvider as IDepositBoxVideoUrlProvider };
