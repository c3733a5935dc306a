import { client, testClients } from '#test/clientRows';
import { IdomooApi } from './IdomooApi';
import { IdomooModule } from './IdomooModule';

testClients(
  [
    client(IdomooApi, {
      getCampaignsAsync: [[], { userCampaigns: [{ campaignId: 'year' }] }],
      setViewedAsync: [['year', 'PARTLY'], undefined],
    }),
  ],
  new IdomooModule(),
);
