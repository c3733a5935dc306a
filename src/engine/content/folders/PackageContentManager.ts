import type { Game } from '../../scene/Game';
import { AbstractContentManager, ContentManagerLockMode } from '../AbstractContentManager';
import type { AssetInfo } from '../assets/AssetInfo';
import type { BinaryPackage } from '../BinaryPackage';
import { MemoryStream } from '../streams';
import type { AssetStreams } from './AssetStreams';

export interface FolderContent {
  readonly path: string;
  readonly binaryPackage: BinaryPackage;
  readonly assets: ReadonlyMap<string, AssetInfo>;
  readonly streams: AssetStreams;
}

/** Loads from the scene package and the files of one folder. */
export class PackageContentManager extends AbstractContentManager {
  constructor(
    game: Game,
    private readonly content: FolderContent,
  ) {
    super(game, ContentManagerLockMode.Optimistic);
  }

  override contains(name: string) {
    return this.content.assets.has(name) || this.scenePackage.contains(name);
  }

  protected override get scenePackage() {
    return this.content.binaryPackage;
  }

  protected openResourceStream(name: string) {
    return this.content.streams.get(name) ?? this.scenePackage.readResource(MemoryStream, name);
  }

  /** The files of a lazy folder are downloaded when they are first asked for. */
  protected override async openResourceStreamAsync(name: string) {
    const asset = this.findAsset(name);
    const loader = asset && (await this.content.streams.request(name, asset)?.loadAsync());
    if (loader?.isUnreachable) throw loader.toException();
    return this.openResourceStream(name);
  }

  protected override findAsset(name: string) {
    return this.content.assets.get(name);
  }

  protected override isStillToCome(name: string) {
    return this.content.assets.has(name) && !this.content.streams.isSettled(name);
  }

  protected override describe(name: string) {
    return `${this.content.path}/${name}`;
  }

  protected override onDisposing() {
    super.onDisposing();
    this.content.streams.dispose();
    this.scenePackage.dispose();
  }
}
