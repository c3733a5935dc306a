import { inject } from '#core/di/inject';
import { IVarnicaKeyValueStorage } from '#framework/services/settings/VarnicaKeyValueStorage';
import { clientPercent, SEGMENTATION_KEY } from '#framework/services/switches/clientPercent';
import { IdService } from './IdService';

/** Gives the same percent as the client's controller of this name: they share rule, storage and GUID. */
export class SegmentationClientController {
  static readonly SEGMENTATION_KEY = SEGMENTATION_KEY;

  private readonly storage = inject(IVarnicaKeyValueStorage);
  private readonly idService = inject(IdService);

  getClientPercent(): number {
    return clientPercent(this.storage, () => this.idService.getGuid());
  }
}
