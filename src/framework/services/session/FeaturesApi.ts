import { map } from '../../../core/records/fields';
import { FeatureStatusTools } from '../../api/core/FeatureStatus';
import { type FeatureType, FeatureTypeTools } from '../../api/core/FeatureType';
import { get, restApi } from '../../api/core/restApi';

export class FeaturesApi extends restApi('Features', {
  /** Without names it asks for all. */
  getFeatureStatusesAsync: get(
    'feature-statuses',
    map.of(FeatureTypeTools, FeatureStatusTools),
    (features: readonly FeatureType[]) => ({ features: features.map((one) => FeatureTypeTools.toText(one)) }),
    { isRetryAllowed: true },
  ),
}) {}
