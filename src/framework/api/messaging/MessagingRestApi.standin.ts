import { answers, playerState } from '#standin/answers';
import { MessagingRestApi, type RestMessage } from './MessagingRestApi';

export const restMessages = playerState('restMessages', (): RestMessage[] => []);

export default answers(MessagingRestApi, {
  getRestMessages: (_fields, player) => ({ messages: player.state(restMessages).splice(0) }),
});
