import type { AssetsStorageStructure } from '#engine/content/folders/AssetFolder';
import type { IContentNodeProvider } from '#engine/content/IContentNodeProvider';
import { ResourcePathAttribute } from '#framework/assets/ResourcePathAttribute';

/** Prefers the top folder of another look, "LobbyX/Main" to "Lobby/Main", where that look has the folder. */
export class ReskinResourcePathAttribute extends ResourcePathAttribute {
  constructor(
    private readonly namePostfix: string,
    private readonly wrapped: ResourcePathAttribute,
    private readonly contentProvider: Pick<IContentNodeProvider, 'assetsStorageStructure'>,
  ) {
    super();
  }

  /** Checks that the folders of the path exist. The file itself is not checked. */
  static checkReskinExists(segments: readonly string[], structure: AssetsStorageStructure): boolean {
    const file = segments.findIndex((segment) => segment.includes('.'));
    return structure.findFolder((file < 0 ? segments : segments.slice(0, file)).join('/')) !== undefined;
  }

  getBasePath() {
    return this.wrapped.getBasePath();
  }

  getPath(values: readonly unknown[]) {
    const path = this.wrapped.getPath(values);
    const segments = path.split('/');
    segments[0] += this.namePostfix;
    const exists = ReskinResourcePathAttribute.checkReskinExists(segments, this.contentProvider.assetsStorageStructure);
    return exists ? segments.join('/') : path;
  }
}
