import { inject } from '#core/di/inject';
import type { ClassOf } from '#core/di/service';
import { SpinResponse } from '../../core/answers/SpinResponse';
import { StartGameResponse } from '../../core/answers/StartGameResponse';
import { SpinResponseDto, StartGameResponseDto } from '../api/gameRecords';
import { IProviderFactory } from '../conversion/ProviderFactory';
import { IResponseProcessor } from './responseProcessing';
import { SpinAnswerCheck } from './SpinAnswerCheck';
import { ISpinResponseWrapper } from './SpinResponseWrapper';

/** Where the answers of classic and of server-configured machines meet: each is converted, checked and processed. */
export class ResponseAdapterService {
  private readonly providers = inject(IProviderFactory);
  private readonly check = inject(SpinAnswerCheck);
  private readonly processor = inject(IResponseProcessor);
  private readonly responseWrapper = inject(ISpinResponseWrapper);
  private readonly adapted = new WeakMap<object, SpinResponse>();

  /** Throws `DamagedAnswerException` for an answer that the machine cannot show. */
  adaptSpin(type: ClassOf<object>, answer: object): SpinResponse {
    const isCommon = answer instanceof SpinResponseDto;
    if (isCommon) this.check.checkRecord(answer);
    const response = this.convert(type, SpinResponseDto, SpinResponse, answer);
    this.check.checkSpin(response);
    if (isCommon) this.processor.processResponse(answer);
    this.adapted.set(answer, response);
    return response;
  }

  adaptStartGame(type: ClassOf<object>, answer: object): StartGameResponse {
    const startGame = this.convert(type, StartGameResponseDto, StartGameResponse, answer);
    const record = answer instanceof StartGameResponseDto ? answer : this.responseWrapper.gameResponse;
    this.responseWrapper.startGame(record, startGame);
    return startGame;
  }

  /** What `adaptSpin` has made of the answer. */
  spinResponseOf(answer: object): SpinResponse | undefined {
    return this.adapted.get(answer);
  }

  /** A record that only adds fields to the common one needs no converter of its own. */
  private convert<M>(type: ClassOf<object>, base: new () => object, target: ClassOf<M>, answer: object): M {
    const source = answer instanceof base && !this.providers.hasProvider(type, target) ? base : type;
    return this.providers.getProvider(source, target).convertObject(answer);
  }
}
