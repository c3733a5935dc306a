import { list } from '#core/records/fields';
import { get, ofCaller, post, restApi } from '#framework/api/pipeline/restApi';
import { GameFeature } from '#framework/api/slots/betRecords';
import type { SpinRequest } from '#framework/api/slots/SpinRequest';
import { ServerType } from '#framework/enums/ServerType';
import type { BonusActionRequest, CollectOnPageRequest, CollectRequest } from './bonusRecords';
import { SpinResponseDto, StartGameResponseDto } from './gameRecords';

export interface ExtendedSpinRequest {
  readonly requestVideoslot: SpinRequest;
  /** Each machine knows the form of its own. */
  readonly videoslotGameRequestData: object;
}

const asForm = { wrapsFailures: true } as const;
const asJson = { wrapsFailures: true, json: true } as const;
const anyRecord = ofCaller<object>(Object);
const ofMachine = (machine: number) => ({ machine });
const withBody =
  <B extends object>() =>
  (machine: number, body: B) =>
    Object.assign({ machine }, body);

/** The calls of the machine game service. Machines send them through `GameService`. */
export class MachineGameApi extends restApi(
  ServerType.GameService,
  {
    startGameAsync: post('vezav/{machine}/startGame', StartGameResponseDto, ofMachine, asJson),
    stateAsync: get('vezav/{machine}/state', StartGameResponseDto, ofMachine, asForm),
    spinAsync: post('vezav/{machine}/spin', ofCaller(SpinResponseDto), withBody<SpinRequest>(), asJson),
    extendedSpinAsync: post(
      'vezav/{machine}/extendedSpin',
      ofCaller(SpinResponseDto),
      withBody<ExtendedSpinRequest>(),
      asJson,
    ),
    bonusAsync: post('vezav/{machine}/bonus', anyRecord, withBody<BonusActionRequest>(), asJson),
    collectItemsAsync: post(
      'vezav/{machine}/collectItems',
      anyRecord,
      withBody<CollectRequest & Partial<CollectOnPageRequest>>(),
      asJson,
    ),
    getFeaturesInfoAsync: get(
      'machines/actualFeatures/{first}/{second}',
      list.of(GameFeature),
      (first: number, second: number) => ({ first, second }),
      asForm,
    ),
  },
  { wrapped: true },
) {}
