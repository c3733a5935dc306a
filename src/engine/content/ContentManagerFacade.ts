import type { ResourceInfo } from '../resources/ResourceInfo';
import type { AbstractContentManager } from './AbstractContentManager';
import { ContentManagerBase } from './ContentManagerBase';

/** The manager to ask, and the name under which it knows the resource. */
export interface ContentLocation {
  readonly manager: AbstractContentManager;
  readonly name: string;
}

/** Stands in front of a loading manager, for its readers too, and passes on what that one does not hold. */
export class ContentManagerFacade extends ContentManagerBase {
  constructor(
    readonly manager: AbstractContentManager,
    private readonly base?: ContentManagerFacade,
  ) {
    super();
    manager.support.contentManager = this;
  }

  /** A facade over another manager that finds the content of this one as well. */
  wrap(manager: AbstractContentManager) {
    return new ContentManagerFacade(manager, this);
  }

  contentLoad(info: ResourceInfo): unknown {
    const { manager, name } = this.locate(info.name);
    return manager.contentLoad(renamed(info, name));
  }

  async contentLoadAsync(info: ResourceInfo): Promise<unknown> {
    const { manager, name } = await this.locateAsync(info.name);
    return manager.contentLoadAsync(renamed(info, name));
  }

  openContentStream(path: string) {
    const { manager, name } = this.locate(path);
    return manager.openContentStream(name);
  }

  async openContentStreamAsync(path: string) {
    const { manager, name } = await this.locateAsync(path);
    return manager.openContentStreamAsync(name);
  }

  unLoad() {
    this.manager.unLoad();
  }

  /** Returns nothing when nobody holds the name. */
  protected find(name: string): ContentLocation | undefined {
    return this.manager.contains(name) ? { manager: this.manager, name } : this.base?.find(name);
  }

  protected locate(name: string): ContentLocation {
    return this.find(name) ?? { manager: this.manager, name };
  }

  protected locateAsync(name: string): Promise<ContentLocation> {
    return Promise.resolve(this.locate(name));
  }

  protected override onDisposing() {
    this.manager.dispose();
  }
}

function renamed(info: ResourceInfo, name: string): ResourceInfo {
  if (name === info.name) return info;
  const other = info.newInstance(name);
  if (!info.cachingAllowed) other.disableCaching();
  if (!info.owningAllowed) other.disableOwning();
  return other;
}
