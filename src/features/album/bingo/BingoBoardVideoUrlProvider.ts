import { defaultVideoUrlProvider } from '../../common/video/videoUrlProviders';

export class BingoBoardVideoUrlProvider extends defaultVideoUrlProvider((uris) => uris.getBingoBoardVideoUrl()) {}
