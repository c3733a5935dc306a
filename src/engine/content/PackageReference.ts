import type { Disposable } from '../resources/Disposable';
import type { BinaryPackage } from './BinaryPackage';

export interface IPackageSource extends Disposable {
  retainPackage(): BinaryPackage;
  releasePackage(): void;
}
