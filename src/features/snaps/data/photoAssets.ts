import { SnapsDynamicAssetsException } from './snapsExceptions';

type Urls = ReadonlyMap<string, string>;

function urlOf(urls: Urls, key: string, message: string): string {
  return urls.get(key) || raise(message);
}
function raise(message: string): never {
  throw new SnapsDynamicAssetsException(message);
}

/** The addresses of the album's photos. */
export class SnapsAlbumPhotosAssetsModel {
  constructor(private readonly urls: Urls) {}

  getAvailablePhotoUrl(photo: number) {
    return this.find(`photo${photo}Available`);
  }

  getUnavailablePhotoUrl(photo: number) {
    return this.find(`photo${photo}Unavailable`);
  }

  getSpecialPhotoFrameUrl() {
    return this.find('specialPhotoFrame');
  }

  private find(key: string) {
    return urlOf(this.urls, key, `The Album Photo for ${key} is not configured.`);
  }
}

export enum SnapsWalkthroughSteps {
  Trail = 1,
  Spin,
  Album,
}

export class SnapsWalkthroughAssetsModel {
  constructor(private readonly urls: Urls) {}

  getSpinArrowPhotoUrl() {
    return urlOf(this.urls, 'Step2Spin', 'The Walkthrough Image for the Spin Arrow is not configured.');
  }

  getWalkthroughStepPhotoUrl(step: SnapsWalkthroughSteps) {
    const message = `The Walkthrough Image for step ${step} (${SnapsWalkthroughSteps[step]}) is not configured.`;
    return urlOf(this.urls, `Step${step}`, message);
  }
}

/** The pictures of the tutorial's pages, "page1" and so on, with their words under "text1". */
export class SnapsTutorialAssetsDto {
  readonly minPageNumber = 1;

  constructor(private readonly items: Urls) {}

  get maxPageNumber() {
    let last = 0;
    while (this.items.has(`page${last + 1}`)) last++;
    return last;
  }

  getPageUrl(page: number) {
    return this.items.get(`page${page}`);
  }

  getPageText(page: number) {
    return this.items.get(`text${page}`) ?? '';
  }

  /** There is none when the release has no video. */
  get videoUrl() {
    return this.items.get('video');
  }
}
