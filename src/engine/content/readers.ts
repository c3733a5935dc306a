import type { ClassOf } from '#core/di/service';
import type { IPlatform } from '../platform/IPlatform';
import type { ResourceInfo } from '../resources/ResourceInfo';
import type { Game } from '../scene/Game';
import type { AssetInfo } from './assets/AssetInfo';
import type { BinaryPackage } from './BinaryPackage';
import type { IContentManager } from './IContentManager';
import type { Stream } from './streams';

/** What every reader of a content manager may use. */
export class ReaderSupport {
  constructor(
    readonly game: Game,
    /** For the resources that a resource is made of. */
    public contentManager: IContentManager,
    public typeReaderManager: ContentTypeReaderManager,
  ) {}

  get platform(): IPlatform {
    return this.game.platform;
  }

  get mediaProviders() {
    return this.platform.mediaProviders;
  }
}

export interface ReaderContext {
  readonly support: ReaderSupport;
  readonly resourceInfo: ResourceInfo;
  /** The manifest's entry of that name, where there is one. */
  readonly asset?: AssetInfo;
}
export interface TypeReaderContext extends ReaderContext {
  readonly stream: Stream;
}

/** Makes a resource from a file. */
export interface ContentTypeReader<T> {
  /** After a lost context the kept file is read into the existing resource again. */
  readonly reloadsWithDevice?: boolean;
  readType(context: TypeReaderContext, existing?: T): T | undefined;
  /** Without it, `readType` serves. */
  readTypeAsync?(context: TypeReaderContext, existing?: T): Promise<T | undefined>;
  /** What stands in where there is no file, or none that can be read. */
  readFallback?(context: ReaderContext, existing?: T): T | undefined;
}

/** Makes a resource from a record of a scene package, which it finds under the name of the resource info. */
export interface PackageTypeReader<T> {
  readType(existing: T | undefined, info: ResourceInfo, from: BinaryPackage, context: ReaderContext): T | undefined;
  /** Without it, `readType` serves. */
  readTypeAsync?(
    existing: T | undefined,
    info: ResourceInfo,
    from: BinaryPackage,
    context: ReaderContext,
  ): Promise<T | undefined>;
}

/** The readers by class of resource; a subclass is served by those of its base. The package is asked before a file. */
export class ContentTypeReaderManager {
  private readonly readers = new Map<object, ContentTypeReader<any>>();
  private readonly packageReaders = new Map<object, PackageTypeReader<any>>();

  addReader<T>(type: ClassOf<T>, reader: ContentTypeReader<NoInfer<T>>): this {
    this.readers.set(type, reader);
    return this;
  }

  addPackageReader<T>(type: ClassOf<T>, reader: PackageTypeReader<NoInfer<T>>): this {
    this.packageReaders.set(type, reader);
    return this;
  }

  getReader<T>(type: ClassOf<T>): ContentTypeReader<T> | undefined {
    return findForClass(this.readers, type);
  }

  getPackageReader<T>(type: ClassOf<T>): PackageTypeReader<T> | undefined {
    return findForClass(this.packageReaders, type);
  }
}

function findForClass<R>(readers: Map<object, R>, type: object | null): R | undefined {
  return type ? (readers.get(type) ?? findForClass(readers, Object.getPrototypeOf(type))) : undefined;
}
