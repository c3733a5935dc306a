import { InvalidOperationException } from '#core/errors';
import type { ApiSessionInfo } from '../../api/pipeline/ApiSessionInfo';
import type { IGameSession } from './IGameSession';

/** For calls that name the player among their fields: before the sign-in they fail, and nothing is sent. */
export function sessionInfoOf({ sessionInfo }: IGameSession): ApiSessionInfo {
  if (!sessionInfo) throw new InvalidOperationException('Nobody is signed in');
  return sessionInfo;
}
