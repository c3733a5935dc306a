import { inject } from '#core/di/inject';
import { service } from '#core/di/service';
import type { SpinResponse } from '../../../framework/core/answers/SpinResponse';
import { SlotComponentBase } from '../../../framework/core/components/SlotComponentBase';

/** Leaves the machine when it could not go on from an answer. */
export interface IResponseValidatorCondition {
  validate(current: SpinResponse, previous?: SpinResponse): void;
}
export const IResponseValidatorCondition = service<IResponseValidatorCondition>('IResponseValidatorCondition');

/** Shows the machine's validator each answer before the reels stop. */
export class ResponseValidatorComponent extends SlotComponentBase {
  private readonly responseValidatorCondition = inject(IResponseValidatorCondition);

  override subscribe() {
    super.subscribe();
    this.gameStateMachine.makeRequest.paramedEntered.add(this.validate, this);
  }

  override unsubscribe() {
    this.gameStateMachine.makeRequest.paramedEntered.remove(this.validate, this);
    super.unsubscribe();
  }

  private validate(current: SpinResponse, previous?: SpinResponse) {
    this.responseValidatorCondition.validate(current, previous);
  }
}
