import { map, record, string } from '#core/records/fields';
import { readResource } from './readResource';

class AssetVersion {
  version = string();
}
class AssetVersions {
  games = map(String, AssetVersion);
  features = map(String, AssetVersion);
}
class AssetsVersionsConfig {
  assets = record(AssetVersions);
}

/** The version of the art under a path, as the build lists it. The one group of each pattern is the key to look up. */
export class KXAssetsVersionResolver {
  private readonly config = readResource(
    AssetsVersionsConfig,
    'AssetsVersionsConfig',
    'KXAssetsVersionResolver::new failed - could not parse `assetsVersionsConfig`: ',
  );

  constructor(
    private readonly featurePattern = /^([^/]+)\//,
    private readonly gamePattern = /(?:^|\/)(game\d+)\//,
  ) {}

  getAssetVersion(path: string): string | undefined {
    const versionIn = (versions: Map<string, AssetVersion> | undefined, pattern: RegExp) => {
      const key = pattern.exec(path.toLowerCase())?.[1];
      return key === undefined ? undefined : versions?.get(key)?.version;
    };
    const { games, features } = this.config.assets ?? {};
    return versionIn(games, this.gamePattern) ?? versionIn(features, this.featurePattern);
  }
}
