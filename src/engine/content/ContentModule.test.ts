import { expect, onTestFinished, test } from 'vitest';
import { LifetimeScope } from '#core/di/LifetimeScope';
import { recordLog } from '#core/logging/testing';
import { CancellationTokenSource, OperationCanceledException } from '#core/tasks/CancellationToken';
import { answerAssetRequest } from '#standin/art/answerAssetRequest';
import { sheetName } from '#standin/art/sheet';
import { fortuneCookiePopup } from '#test/example/FortuneCookie.scene';
import { welcome } from '#test/firstPicture/Welcome.scene';
import { headlessGame } from '#test/headlessGame';
import { Texture2D } from '../graphics/textures/Texture2D';
import { SpriteNode } from '../nodes/sprites/SpriteNode';
import { TextureSheet } from '../nodes/sprites/TextureSheet';
import { type AssetServer, HeadlessPlatform } from '../platform/HeadlessPlatform';
import { Game } from '../scene/Game';
import { ContentModule } from './ContentModule';
import { IContentNodeProvider } from './IContentNodeProvider';
import { IResourceFactory } from './IResourceFactory';
import { ISceneFactory } from './ISceneFactory';

function placeholderContent(server: AssetServer = answerAssetRequest) {
  const { game } = headlessGame(new Game(new HeadlessPlatform(server)));
  const scope = new LifetimeScope('root', (builder) => builder.registerModule(new ContentModule(game)));
  onTestFinished(() => scope.dispose());
  return { game, scope, scenes: scope.resolve(ISceneFactory) };
}

test('every caller gets a scene of its own, and the folder outlives them', async () => {
  using log = recordLog();
  const { game, scenes } = placeholderContent();
  expect(() => scenes.create(welcome.path)).toThrow(`Could not load scene '${welcome.path}'`);
  const both = await Promise.all([scenes.createAsync(welcome.path), scenes.createAsync(welcome.path)]);
  expect(both[0]).not.toBe(both[1]);
  for (const scene of both) scene.dispose();
  expect(game.livingNodes).toBe(1);
  expect(scenes.create(welcome.path).findById('pressBtn')?.isInitialized).toBe(true);
  expect(log.warnings).toEqual([]);
});

test('a scene that is abandoned while it loads leaves no node behind', async () => {
  const { game, scope, scenes } = placeholderContent();
  await scope.resolve(IContentNodeProvider).getAsync('Example/Welcome');
  const source = new CancellationTokenSource();
  const loading = scenes.createAsync(welcome.path, true, source.token);
  while (game.livingNodes === 1) await Promise.resolve();
  source.cancel();
  await expect(loading).rejects.toThrow(OperationCanceledException);
  expect(game.livingNodes).toBe(1);
});

test('folders that name one picture share its texture', async () => {
  const resources = placeholderContent().scope.resolve(IResourceFactory);
  const paths = [welcome, fortuneCookiePopup].map(({ path }) => path.replace(/\w+\.object$/, sheetName));
  const [one, other] = await Promise.all(paths.map((path) => resources.loadAsync(Texture2D, path)));
  expect(one!.width).toBe(1024);
  expect(other === one).toBe(true);
});

test('a scene that is made before the pictures of its lazy folder have come does not spoil the later ones', async () => {
  using _ = recordLog();
  const { scope, scenes } = placeholderContent(async (request) => {
    const answer = answerAssetRequest(request);
    return request.url.endsWith('.json') ? Response.json({ ...(await answer!.json()), lazy: true }) : answer;
  });
  await scope.resolve(IContentNodeProvider).getAsync('Example/Welcome');
  const both = [scenes.create(welcome.path), await scenes.createAsync(welcome.path)];
  expect(both.map((scene) => scene.findByType(SpriteNode)[0]!.spriteFrameSheet!.texture.width)).toEqual([64, 1024]);
});

test('a scene whose content is damaged leaves no node behind', async () => {
  const { game, scope, scenes } = placeholderContent();
  await scope.resolve(IContentNodeProvider).getAsync('Example/Welcome');
  game.platform.typeReaderManager.addPackageReader(TextureSheet, { readType: () => JSON.parse('broken') });
  expect(() => scenes.create(welcome.path)).toThrow(SyntaxError);
  expect(game.livingNodes).toBe(1);
});
