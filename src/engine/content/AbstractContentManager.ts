import { Logger } from '#core/logging/Logger';
import { AsyncSemaphore } from '#core/tasks/AsyncSemaphore';
import type { Handle } from '#core/tasks/Handle';
import { Disposable } from '../resources/Disposable';
import { DisposableExtension } from '../resources/DisposableExtension';
import { DisposableResource } from '../resources/DisposableResource';
import type { ResourceInfo } from '../resources/ResourceInfo';
import type { Game } from '../scene/Game';
import type { AssetInfo } from './assets/AssetInfo';
import type { BinaryPackage } from './BinaryPackage';
import { ContentManagerBase } from './ContentManagerBase';
import { type ReaderContext, ReaderSupport } from './readers';
import type { Stream } from './streams';

/** Two ways to the same end: one load at a time for each resource. */
export enum ContentManagerLockMode {
  /** The key is locked; whoever asks meanwhile waits, and then finds the result. */
  Pessimistic,
  /** The running load is noted; whoever asks meanwhile shares it. */
  Optimistic,
}

/** A resource and what it was read from. */
interface Reading {
  readonly resource: unknown;
  readonly context: ReaderContext;
  readonly stream?: Stream;
  readonly isFallback?: boolean;
}

const log = new Logger('ContentManager');
/** The reads that came before their file, in all managers: a sheet may take its picture from another folder. */
let earlyReads = 0;

/** Reads resources from a scene package or from files, each once, and keeps them until it is unloaded. */
export abstract class AbstractContentManager extends ContentManagerBase {
  readonly support: ReaderSupport;
  private readonly loaded = new Map<string, Reading>();
  private readonly pending = new Map<string, { info: ResourceInfo; task: Promise<unknown> }>();
  private readonly locks = new Map<string, AsyncSemaphore>();
  private readonly reportedMissing = new Set<string>();
  private readonly lockLoadAsync: (info: ResourceInfo) => Promise<unknown>;
  private readonly deviceSubscription: Handle | undefined;

  constructor(game: Game, lockMode: ContentManagerLockMode) {
    super();
    const { typeReaderManager, graphicsDevice } = game.platform;
    this.support = new ReaderSupport(game, this, typeReaderManager);
    const isOptimistic = lockMode === ContentManagerLockMode.Optimistic;
    this.lockLoadAsync = isOptimistic ? this.optimisticLockLoadAsync : this.pessimisticLockLoadAsync;
    this.deviceSubscription = graphicsDevice?.deviceReady.add(this.reload, this);
  }

  contentLoad(info: ResourceInfo): unknown {
    const loaded = this.findLoaded(info);
    if (loaded !== undefined) return loaded;
    const earlyBefore = earlyReads;
    if (this.isStillToCome(info.name)) earlyReads++;
    const reading = this.read(this.contextFor(info));
    // What stands in for such a file, and all that is made of it, must give way once the file has come.
    if (earlyReads !== earlyBefore) info.disableCaching();
    return this.keep(reading);
  }

  async contentLoadAsync(info: ResourceInfo): Promise<unknown> {
    return this.findLoaded(info) ?? this.lockLoadAsync(info);
  }

  openContentStream(name: string) {
    return rewound(this.openResourceStream(name));
  }

  async openContentStreamAsync(name: string) {
    return rewound(await this.openResourceStreamAsync(name));
  }

  /** Whether this manager is the one to ask for the name. */
  contains(name: string): boolean {
    return this.openResourceStream(name) !== undefined;
  }

  unLoad() {
    for (const { resource, context } of this.loaded.values()) {
      if (context.resourceInfo.owningAllowed && resource instanceof Disposable) DisposableExtension.release(resource);
    }
    this.loaded.clear();
  }

  protected abstract openResourceStream(name: string): Stream | undefined;

  protected openResourceStreamAsync(name: string): Promise<Stream | undefined> {
    return Promise.resolve(this.openResourceStream(name));
  }

  protected get scenePackage(): BinaryPackage | undefined {
    return undefined;
  }

  protected findAsset(_name: string): AssetInfo | undefined {
    return undefined;
  }

  protected isStillToCome(_name: string) {
    return false;
  }

  /** The name as the log shows it. */
  protected describe(name: string) {
    return name;
  }

  protected override onDisposing() {
    this.deviceSubscription?.dispose();
    this.unLoad();
  }

  private async optimisticLockLoadAsync(info: ResourceInfo): Promise<unknown> {
    const running = this.pending.get(info.key);
    if (running) {
      const resource = await running.task;
      // What may not be kept may not be shared either: every caller gets a scene of its own.
      return running.info.cachingAllowed ? resource : this.readAndKeepAsync(info);
    }
    const task = this.readAndKeepAsync(info).finally(() => this.pending.delete(info.key));
    this.pending.set(info.key, { info, task });
    return task;
  }

  private async pessimisticLockLoadAsync(info: ResourceInfo): Promise<unknown> {
    if (!this.locks.has(info.key)) this.locks.set(info.key, new AsyncSemaphore());
    using _ = await this.locks.get(info.key)!.lockAsync();
    return this.findLoaded(info) ?? (await this.readAndKeepAsync(info));
  }

  private read(context: ReaderContext): Reading {
    const { resourceInfo: info } = context;
    const { packageReader, reader } = this.readersFor(info);
    const packed = this.scenePackage && packageReader?.readType(undefined, info, this.scenePackage, context);
    if (packed) return { resource: packed, context };
    const stream = reader && this.openContentStream(info.name);
    return { resource: stream && reader.readType({ ...context, stream }), context, stream };
  }

  private async readAndKeepAsync(info: ResourceInfo): Promise<unknown> {
    const context = this.contextFor(info);
    const { packageReader, reader } = this.readersFor(info);
    if (packageReader && this.scenePackage) {
      const readPacked = packageReader.readTypeAsync ?? packageReader.readType;
      const resource = await readPacked.call(packageReader, undefined, info, this.scenePackage, context);
      if (resource) return this.keep({ resource, context });
    }
    const stream = reader && (await this.openContentStreamAsync(info.name));
    const resource = stream && (await (reader.readTypeAsync ?? reader.readType).call(reader, { ...context, stream }));
    return this.keep({ resource, context, stream });
  }

  private keep(read: Reading): unknown {
    const reading = read.resource === undefined ? this.fallBack(read.context) : read;
    const { resource } = reading;
    const info = reading.context.resourceInfo;
    if (resource instanceof DisposableResource) resource.resourceInfo ??= info;
    if (resource === undefined || !info.cachingAllowed || this.isDisposed) return resource;

    if (info.owningAllowed && resource instanceof Disposable) DisposableExtension.addReference(resource);
    const earlier = this.findLoaded(info); // a synchronous load may have overtaken this one
    if (earlier === undefined) this.loaded.set(info.key, reading);
    else if (info.owningAllowed && resource instanceof Disposable) DisposableExtension.release(resource);
    return earlier ?? resource;
  }

  private fallBack(context: ReaderContext): Reading {
    const { key, name, type } = context.resourceInfo;
    const resource = this.readersFor(context.resourceInfo).reader?.readFallback?.(context);
    // A name that no manifest promises and that has a stand-in, as fonts have, is no fault.
    if ((resource === undefined || context.asset) && !this.reportedMissing.has(key)) {
      this.reportedMissing.add(key);
      log.warn(`ContentManager::load ${type.name} '${this.describe(name)}' is missing`);
    }
    return { resource, context, isFallback: true };
  }

  private findLoaded(info: ResourceInfo): unknown {
    const resource = this.loaded.get(info.key)?.resource;
    return resource instanceof Disposable && resource.isDisposed ? undefined : resource;
  }

  /** The device has forgotten all textures. */
  private reload() {
    for (const { resource, context, stream, isFallback } of this.loaded.values()) {
      const { reader } = this.readersFor(context.resourceInfo);
      if (!reader?.reloadsWithDevice || !this.findLoaded(context.resourceInfo)) continue;
      if (isFallback) reader.readFallback?.(context, resource);
      else if (stream) reader.readType({ ...context, stream: rewound(stream) }, resource);
    }
  }

  private contextFor(resourceInfo: ResourceInfo): ReaderContext {
    return { support: this.support, resourceInfo, asset: this.findAsset(resourceInfo.name) };
  }

  private readersFor({ type }: ResourceInfo) {
    const readers = this.support.typeReaderManager;
    return { reader: readers.getReader<unknown>(type), packageReader: readers.getPackageReader<unknown>(type) };
  }
}

function rewound<S extends Stream | undefined>(stream: S): S {
  if (stream?.canSeek) stream.rewind();
  return stream;
}
