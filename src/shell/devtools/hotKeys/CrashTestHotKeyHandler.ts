import { Exception } from '#core/errors';
import { throwUncaught } from '../throwUncaught';
import { HotKeyHandler } from './HotKeyHandler';

export class CrashTestHotKeyHandler extends HotKeyHandler {
  readonly description = 'test sending of crash';

  handle() {
    throwUncaught(new Exception('Test exception for checking unhandled exception catching and logging'));
  }
}
