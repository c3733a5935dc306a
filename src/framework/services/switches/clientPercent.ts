import { Strings } from '../../util/Strings';
import type { IVarnicaKeyValueStorage } from '../settings/VarnicaKeyValueStorage';

export const SEGMENTATION_KEY = 'SegmentationClientPercent';

/** 0 to 99, computed once for each installation: by the client or by the phone's services, whichever asks first. */
export function clientPercent(storage: IVarnicaKeyValueStorage, getGuid: () => string): number {
  const stored = storage.get(Number, SEGMENTATION_KEY);
  if (stored !== undefined) return stored;
  const percent = Math.abs(Strings.getHashCode(getGuid()) % 100);
  storage.put(SEGMENTATION_KEY, percent);
  return percent;
}
