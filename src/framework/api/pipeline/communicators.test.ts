import { expect, test } from 'vitest';
import { DynamicConfig } from '#core/config/DynamicConfig';
import { IDynamicConfig } from '#core/config/IDynamicConfig';
import { LifetimeScope } from '#core/di/LifetimeScope';
import { construct } from '#core/di/testing';
import { readJson } from '#net/http/readJson';
import { ServerType } from '../../enums/ServerType';
import { UserStatus } from '../account/userInfo';
import {
  EmptyServerCommunicator,
  UserProfileServerCommunicator,
  WrappedResponseServerCommunicator,
} from './communicators';
import { NetworkStatusRequestProcessor } from './requestProcessors';
import { ApiSettings, UriResolver } from './UriResolver';

const communicators = {
  bare: new EmptyServerCommunicator(ServerType.Trail),
  wrapped: new WrappedResponseServerCommunicator(ServerType.Bundle),
  profile: new UserProfileServerCommunicator(),
};

test.each<[keyof typeof communicators, number | undefined, string, object | string]>([
  ['bare', 400, '{"resultCode":0,"code":12}', { errorCode: 12 }],
  ['bare', 400, '{"resultCode":5,"code":12}', { errorCode: 5 }],
  ['bare', 503, '{}', { errorCode: 503 }],
  ['bare', undefined, '{}', "Response couldn't be deserialized"],
  [
    'wrapped',
    200,
    '{"errorCode":4,"data":{"experience":2}}',
    { isSuccessful: false, errorCode: 4, data: { experience: 2 } },
  ],
  ['wrapped', 200, '{"errorCode":4,"data":"sorry"}', { isSuccessful: false, errorCode: 4 }],
  ['wrapped', 502, '<html>', { errorCode: 502 }],
  ['wrapped', undefined, '<html>', "Response couldn't be deserialized and error code == 0"],
  ['profile', 200, '{"errorCode":-11,"experience":"x"}', 'error -11'],
  ['profile', 200, '{"errorCode":3,"experience":2}', { isSuccessful: true, data: { experience: 2 } }],
  ['profile', 502, '<html>', 'not JSON'],
])('a %s server answers %s %s', (kind, status, body, expected) => {
  const read = () =>
    status === 200
      ? communicators[kind].processResponse(UserStatus, body, { deserialize: readJson })
      : communicators[kind].processErrorResponse(UserStatus, (type) => readJson(type, body), status);
  if (typeof expected === 'string') expect(read).toThrow(expected);
  else expect(read()).toMatchObject(expected);
});

test('a failure of the sending itself stays in the result', async () => {
  const result = await construct(NetworkStatusRequestProcessor, []).process(() => Promise.reject(new Error('broken')));
  expect(result.getResultSafe()).toBeUndefined();
  expect(() => result.getResult()).toThrow('broken');
});

test.each<[object, (uris: UriResolver) => string, string]>([
  [{}, (uris) => uris.getBaseAddress('PersonalOffersV3'), 'http://api.test/php/personal-offers-v3/'],
  [{ Trail: 'https://trail.test/v2' }, (uris) => uris.getBaseAddress(ServerType.Trail), 'https://trail.test/v2/'],
  [
    { assets_url: 'https://art.test/{0}/{4}' },
    (uris) => uris.getAssetsBatchUri('A,B&C', 1, 2, 3, '1.0'),
    'https://art.test/A,B%26C/1.0',
  ],
  [{ assets_url: 'ftp://{1}' }, (uris) => uris.getAssetsBatchUri('A', 640, 2, 3, 4), 'http://api.test/phpftp://640'],
  [
    { remote_assets_url: 'https://art.test' },
    (uris) => uris.getInboxVideoTutorialUrl(),
    'https://art.test/videos/inbox_tutorial.mp4',
  ],
])('the servers %j give their addresses', (servers, ask, expected) => {
  const scope = new LifetimeScope('test', (builder) => {
    builder.registerInstance(new DynamicConfig([], { common: { servers } })).as(IDynamicConfig);
    builder.registerInstance(new ApiSettings('http://api.test/php'));
  });
  expect(ask(scope.create(UriResolver))).toBe(expected);
  scope.dispose();
});
