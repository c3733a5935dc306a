import { list } from '#core/records/fields';
import { get, orNone, post, restApi } from '../../api/pipeline/restApi';
import { TutorialProceedResponse } from './TutorialProceedResponse';

export class TutorialsApi extends restApi('Tutorials', {
  getAvailableAsync: get('available', list.of(String), { isRetryAllowed: true }),
  nextAsync: orNone(post('next', TutorialProceedResponse, (name: string) => ({ name }))),
  proceedAsync: orNone(post('proceed', TutorialProceedResponse, (name: string) => ({ name }))),
}) {}
