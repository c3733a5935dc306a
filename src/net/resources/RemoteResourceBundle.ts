/** One downloadable file. */
export class RemoteResource {
  /** The bytes that are there. */
  offset = 0;

  constructor(
    /** Its path in the file storage. */
    readonly path: string,
    public url: string,
    /** In bytes; 0 where the server does not tell. */
    public size = 0,
    public version = '',
  ) {}

  get fileName() {
    return this.path.slice(this.path.lastIndexOf('/') + 1);
  }

  get isDownloaded() {
    return this.offset > 0 && this.offset >= this.size;
  }

  setUrl(url: string) {
    this.url = url;
  }
}

export type BundleId = string | number;

/** The files that are downloaded together. */
export class RemoteResourceBundle<TBundleId extends BundleId, TResource extends RemoteResource = RemoteResource> {
  constructor(
    readonly id: TBundleId,
    readonly resources: TResource[] = [],
  ) {}

  get items() {
    return this.resources;
  }

  get size() {
    return this.resources.reduce((sum, { size }) => sum + size, 0);
  }

  get offset() {
    return this.resources.reduce((sum, { offset }) => sum + offset, 0);
  }

  /** It lies between 0 and 1. */
  get progress() {
    return this.size ? this.offset / this.size : 0;
  }

  equals(other: { readonly id: BundleId } | undefined) {
    return other?.id === this.id;
  }

  getHashCode() {
    return 0;
  }
}

export class RemoteResourceBundleRepository<TBundleId extends BundleId, TResource extends RemoteResource> {
  private readonly bundles = new Map<TBundleId, RemoteResourceBundle<TBundleId, TResource>>();

  add(bundles: readonly RemoteResourceBundle<TBundleId, TResource>[]) {
    for (const bundle of bundles) this.bundles.set(bundle.id, bundle);
  }

  get(id: TBundleId) {
    return this.bundles.get(id);
  }
}
