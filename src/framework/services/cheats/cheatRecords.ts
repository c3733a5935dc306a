import { enumTools } from '#core/records/enumTools';
import { enumOf, map, string } from '#core/records/fields';
import { mapper } from '#core/records/mapper';
import { ApiRequestCheat, ApiRequestCheatTools } from '../../enums/ApiRequestCheat';

/** The cheat fields that a request can carry. */
export class ApiRequestCheatData {
  constructor(
    public cheat = enumOf(ApiRequestCheatTools, ApiRequestCheat.NoCheat),
    public cheatValue = 0,
  ) {}
}

/** The servers that offer cheats. */
export enum CheatSupportedService {
  Undefined = 0,
  GameService = 1,
  MaasMachine = 2,
}
export const CheatSupportedServiceTools = enumTools('CheatSupportedService', CheatSupportedService);

/** One cheat that a server offers for a machine. */
export class ScfCheatInfo {
  constructor(
    public cheatType = enumOf(CheatSupportedServiceTools, CheatSupportedService.Undefined),
    public cheatSubType = string(),
    public name = string(),
    public parameters = map(String, String) ?? new Map<string, string>(),
  ) {}
}

/** One cheat of the client's own list. */
export class SlotCheatConfig {
  static readonly RESOURCE_NAME = 'SlotCheats.json';

  cheatName = string();
  /** Such as "{3,3,3,3,2};{4,4,4,4,2}"; only the machine's server knows what the numbers mean. */
  cheatValue = string();
  cheatType = enumOf(ApiRequestCheatTools, ApiRequestCheat.CheatConfigFromDevice);

  /** The cheats of one machine in the content of the resource. */
  static listOf(resource: SlotCheatsResource, machineId: number): SlotCheatConfig[] {
    return (resource.Cheats?.[machineId] ?? []).map(({ CheatName, CheatValue, CheatType }) =>
      mapper.read(SlotCheatConfig, { cheatName: CheatName, cheatValue: CheatValue, cheatType: CheatType }),
    );
  }
}

export interface SlotCheatsResource {
  readonly Cheats?: Record<string, readonly { CheatName?: string; CheatValue?: string; CheatType?: string }[]>;
}
