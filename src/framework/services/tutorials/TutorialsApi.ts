import { list } from '#core/records/fields';
import { get, orNone, post, restApi } from '../../api/pipeline/restApi';
import { TutorialStep } from './TutorialStep';

export class TutorialsApi extends restApi('Tutorials', {
  getAvailableAsync: get('available', list.of(String), { isRetryAllowed: true }),
  nextAsync: orNone(post('next', TutorialStep, (name: string) => ({ name }))),
  proceedAsync: orNone(post('proceed', TutorialStep, (name: string) => ({ name }))),
}) {}
