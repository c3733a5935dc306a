import { inject } from '#core/di/inject';
import { IResponseProvider } from '../../core/answers/IResponseProvider';

export class ReSpinsCountProvider {
  private readonly responseProvider = inject(IResponseProvider);

  get reSpinsCount(): number {
    return this.responseProvider.current.reSpinCount;
  }
}
export { ReSpinsCountProvider as IReSpinsCountProvider };
