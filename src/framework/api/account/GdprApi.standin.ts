import { answers, ErrorCodes, playerState, refuse } from '#standin/answers';
import { GdprApi } from './GdprApi';

/** The real service erases later, too: the session goes on. */
export const erasure = playerState('erasure', () => ({ isRequested: false }));

export default answers(GdprApi, {
  forgetUserAsync: ({ userId }, player) => {
    if (Number(userId) !== player.id) refuse(ErrorCodes.BAD_REQUEST, 'the id of another player');
    player.state(erasure).isRequested = true;
  },
});
