import { expect, test } from 'vitest';
import { recordLog } from '#core/logging/testing';
import { openScope } from '#test/serverClient';
import { FacebookModule } from './FacebookModule';
import { Gender, type GraphFriends } from './facebookRecords';
import { FacebookSdk, type PageSdk } from './FacebookSdk';
import { WrapperFacebook } from './WrapperFacebook';

function open(sdk?: Partial<PageSdk>, fetch = async (_url: unknown, _init?: RequestInit) => Response.json({})) {
  const page = sdk && ({ getAuthResponse: () => ({ accessToken: 'fb-1' }), ...sdk } as PageSdk);
  const scope = openScope({ fetch }, undefined, new FacebookModule(), (builder) =>
    builder.registerType(FacebookSdk, () => page),
  );
  return scope.resolve(WrapperFacebook);
}

test.each([
  ['granted', { scope: 'email,user_friends' }],
  ['declined', { scope: 'email,user_friends', auth_type: 'rerequest' }],
])('new permissions are asked for beside one that is %s', async (status, options) => {
  const data = [{ permission: 'email', status }];
  const logins: unknown[] = [];
  const facebook = open({
    api: (_path, _parameters, done) => done({ data: [...data] } as object),
    login(done, asked) {
      logins.push(asked);
      data.push({ permission: 'user_friends', status: 'granted' });
      done({ authResponse: { accessToken: 'fb-2', expiresIn: 60 } });
    },
  });
  const granted = await facebook.requestNewPermissions(['email', 'user_friends']);
  expect(logins).toEqual([options]);
  expect([granted.has('email'), granted.has('user_friends')]).toEqual([status === 'granted', true]);
  expect(() => facebook.checkSessionAndPermission('user_friends')).not.toThrow();
});

test('without the SDK everything gives an empty result', async () => {
  const facebook = open();
  expect((await facebook.requestNewPermissions(['email'])).size).toBe(0);
  expect(String(await facebook.getMe())).toBe('FacebookUser Username: , Id: , Permissions: ');
  await facebook.logout();
  expect(() => facebook.checkSessionAndPermission()).toThrow('not signed in');
});

test('the profile is asked for again without friends when Facebook refuses these', async () => {
  const me = { id: '7', first_name: 'Ada', gender: 'female' };
  const facebook = open({
    api: (_path, { fields }, done) => done((fields as string).includes('friends') ? { error: {} } : (me as object)),
  });
  expect(await facebook.getMe()).toMatchObject({
    id: '7',
    firstName: 'Ada',
    gender: Gender.FEMALE,
    accessToken: { token: 'fb-1' },
  });
});

test('a malformed friend ends the list with one warning', () => {
  using log = recordLog();
  const data = [
    { id: '1', picture: { data: { url: 'a.png' } }, installed: true },
    { id: '2', picture: {} },
    null,
    { id: '4' },
  ];
  expect(open().toFriends({ data } as GraphFriends)).toMatchObject([
    { id: '1', pictureUrl: 'a.png', isAppUser: true },
    { id: '2', pictureUrl: undefined, isAppUser: false },
  ]);
  expect(log.warnings).toHaveLength(1);
});

test.each([
  [200, '{"uri":"staged:1"}', 'staged:1'],
  [200, '{}', undefined],
  [500, '', undefined],
])('an upload answered with %i %s gives %s', async (status, body, uri) => {
  let form = new FormData();
  const facebook = open({}, async (_url, init) => {
    form = init!.body as FormData;
    return new Response(body, { status });
  });
  expect(await facebook.postPictureToStaging({ bytes: Uint8Array.of(1, 2, 3) })).toBe(uri);
  expect([form.get('access_token'), form.get('file')]).toMatchObject(['fb-1', { type: 'image/png', size: 3 }]);
});
