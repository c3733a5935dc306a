import { client, testClients } from '#test/clientRows';
import { UserScoreApi } from './UserScoreApi';

testClients([
  client(UserScoreApi, { getUserLevelInfoAsync: [[], { level: 1, experienceFrom: 0, experienceTo: 1000 }] }),
]);
