import { defaultVideoUrlProvider } from '../common/video/videoUrlProviders';

export class InboxTutorialVideoUrlProvider extends defaultVideoUrlProvider((uris) => uris.getInboxVideoTutorialUrl()) {}
