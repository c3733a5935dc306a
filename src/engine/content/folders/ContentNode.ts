import { Disposable } from '../../resources/Disposable';
import { type ContentLocation, ContentManagerFacade } from '../ContentManagerFacade';
import { BasePathResolver, splitPath } from '../paths';
import type { WebContentManagerResolver } from '../WebContentManagerResolver';
import { type FolderContent, PackageContentManager } from './PackageContentManager';

/** A loaded folder of the asset server. */
export class ContentNode extends Disposable {
  readonly path: string;
  /** Finds the folder's own resources, those of the loaded folders above it, and others by a path from here. */
  readonly contentManager: ContentManagerFacade;

  constructor(
    content: FolderContent,
    readonly resolver: WebContentManagerResolver,
  ) {
    super();
    this.path = content.path;
    this.contentManager = new FolderContentManager(new PackageContentManager(resolver.game, content), this);
  }

  /** The nearest loaded folder above this one. */
  get parent(): ContentNode | undefined {
    for (let { path } = this; path;) {
      path = splitPath(path).folder;
      const above = this.resolver.getFolderContent(path);
      if (above) return above;
    }
    return undefined;
  }

  locate(name: string): ContentLocation | undefined {
    const { manager } = this.contentManager;
    return manager.contains(name) ? { manager, name } : this.parent?.locate(name);
  }

  protected override onDisposing() {
    this.contentManager.dispose();
  }
}

class FolderContentManager extends ContentManagerFacade {
  constructor(
    manager: PackageContentManager,
    private readonly node: ContentNode,
  ) {
    super(manager);
  }

  protected override find(name: string) {
    return this.node.locate(name) ?? this.node.resolver.locate(this.wholePath(name));
  }

  protected override async locateAsync(name: string) {
    if (name.includes('/') && !this.find(name)) await this.node.resolver.locateAsync(this.wholePath(name));
    return this.locate(name);
  }

  private wholePath(name: string) {
    return BasePathResolver.concatPaths(this.node.path, name);
  }
}
