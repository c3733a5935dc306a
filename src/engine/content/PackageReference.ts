import { Disposable } from '../resources/Disposable';
import { DisposableExtension } from '../resources/DisposableExtension';
import type { BinaryPackage } from './BinaryPackage';

export interface IPackageSource extends Disposable {
  retainPackage(): BinaryPackage;
  releasePackage(): void;
}

/** Keeps a package alive while readers use it. */
export class PackageReference extends Disposable {
  private package: BinaryPackage | undefined;

  constructor(private readonly packageSource: IPackageSource) {
    super();
    DisposableExtension.addReference(packageSource);
  }

  allocRetainPackage(): BinaryPackage {
    if (!this.package || this.package.isDisposed) this.package = this.packageSource.retainPackage();
    DisposableExtension.addReference(this.package);
    return this.package;
  }

  releasePackage(retained: BinaryPackage) {
    DisposableExtension.release(retained);
  }

  freePackage() {
    if (this.package) this.packageSource.releasePackage();
    this.package = undefined;
  }

  protected override onDisposing() {
    DisposableExtension.release(this.packageSource);
  }
}
