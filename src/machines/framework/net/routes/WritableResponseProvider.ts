import { type ClassOf, type Service, serviceOf } from '#core/di/service';

/** The last two answers of one record type. */
export class WritableResponseProvider<T> {
  current: T | undefined;
  previous: T | undefined;

  constructor(readonly type: ClassOf<T>) {}

  pushNext(response: T) {
    this.previous = this.current;
    this.current = response;
  }
}

/** A component reads the answers of its machine's routes with `inject(IWritableResponseProvider(Slot349SpinDto))`. */
export const IWritableResponseProvider: <T>(type: ClassOf<T>) => Service<WritableResponseProvider<T>> =
  serviceOf('IWritableResponseProvider');
