import { answers } from '#standin/answers';
import { SessionTokenApi } from './SessionTokenApi';

export default answers(SessionTokenApi, {
  getSessionToken: (_fields, { id }) => (id ? { authToken: `payment-token-${id}` } : undefined),
});
