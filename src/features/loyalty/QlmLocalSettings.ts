import { inject } from '#core/di/inject';
import { enumOf } from '#core/records/fields';
import { QlmStatusType, QlmStatusTypeTools } from '#framework/enums/QlmStatusType';
import { IGameSession } from '#framework/services/session/IGameSession';
import { IVarnicaKeyValueStorage } from '#framework/services/settings/VarnicaKeyValueStorage';

export class QlmStatusModel {
  constructor(public status = enumOf(QlmStatusTypeTools, QlmStatusType.Bronze)) {}
}

/** Keeps each player's last known status on the device. */
export class QlmLocalSettings {
  private readonly gameSession = inject(IGameSession);
  private readonly keyValueStorage = inject(IVarnicaKeyValueStorage);

  get status(): QlmStatusModel | undefined {
    const key = this.personalizeKey('QlmStatus');
    return key ? this.keyValueStorage.get(QlmStatusModel, key) : undefined;
  }

  storeStatus(status: QlmStatusModel) {
    const key = this.personalizeKey('QlmStatus');
    if (key) this.keyValueStorage.put(key, status);
  }

  personalizeKey(prefix: string): string | undefined {
    const id = this.gameSession.sessionInfo?.userDbId ?? 0;
    return id > 0 ? `${prefix}${id}` : undefined;
  }
}
