import type { IContentNodeProvider } from './IContentNodeProvider';
import type { WebContentManagerResolver } from './WebContentManagerResolver';

export class ContentNodeProvider implements IContentNodeProvider {
  constructor(private readonly resolver: WebContentManagerResolver) {}

  get assetsStorageStructure() {
    return this.resolver.assetsStorageStructure;
  }

  get(folder: string) {
    return this.resolver.getFolderContent(folder);
  }

  getAsync(folder: string) {
    return this.resolver.loadFolderContentAsync(folder);
  }
}
