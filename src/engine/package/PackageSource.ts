import type { BinaryPackage } from '../content/BinaryPackage';
import type { IPackageSource } from '../content/PackageReference';
import type { MemoryStream } from '../content/streams';
import { Disposable } from '../resources/Disposable';
import { DisposableExtension } from '../resources/DisposableExtension';

export interface IPackageStreamSource {
  openStream(): MemoryStream;
  dispose(): void;
}

/** Shares one package among its users, and makes it anew when it is wanted after the last of them has left. */
export class PackageSource extends Disposable implements IPackageSource {
  private package: BinaryPackage | undefined;

  /** With `wait` the package is made when it is first retained. */
  constructor(
    private readonly streamSource: IPackageStreamSource,
    private readonly creator: (stream: MemoryStream) => BinaryPackage,
    wait = false,
  ) {
    super();
    if (!wait) this.package = creator(streamSource.openStream());
  }

  retainPackage(): BinaryPackage {
    if (!this.package || this.package.isDisposed) this.package = this.creator(this.streamSource.openStream());
    DisposableExtension.addReference(this.package);
    return this.package;
  }

  releasePackage() {
    DisposableExtension.release(this.package);
    if (this.package?.isDisposed) this.package = undefined;
  }

  protected override onDisposing() {
    this.package?.dispose();
    this.streamSource.dispose();
  }
}
