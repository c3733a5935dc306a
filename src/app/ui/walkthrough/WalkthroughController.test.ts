import { expect, test } from 'vitest';
import type { CancellationToken } from '#core/tasks/CancellationToken';
import type { Rectangle } from '#engine/graphics/math/Rectangle';
import { BlockingActionCommandType } from '#framework/enums/BlockingActionCommandType';
import { BlockingActionSource } from '#framework/enums/BlockingActionSource';
import { ITutorialController } from '#framework/services/tutorials/ITutorialController';
import { offerTutorial } from '#framework/services/tutorials/TutorialsApi.standin';
import { headlessClient } from '#test/headlessClient';
import { TestItem, TestPopup, type TestScreen } from '#test/uiControls';
import { IControllerFactory } from '../controllers/IControllerFactory';
import { HighlightNode } from '../controls/HighlightNode';
import { IPopupQueue } from '../popups/IPopupQueue';
import { tutorialPopup } from '../popups/TutorialPopup';
import { walkthrough } from './WalkthroughController';

class TourView extends TestPopup {
  readonly steps: number[] = [];

  async showStepAsync(step: number) {
    this.steps.push(step);
  }
}
class Tour extends walkthrough({ view: TourView, tutorial: 'Tour' }) {
  readonly stepsActions = [this.pressLeftAsync, this.pressLeftAsync, this.pressLeftAsync];

  constructor(private readonly below: TestScreen) {
    super();
  }

  protected override async onInitializeAsync() {
    this.below.nodes.rightBtn.clicked.add(this.skipWalkthrough, this);
  }

  private async pressLeftAsync(token: CancellationToken) {
    await this.showNextStepAsync(token);
    this.highlight(this.below.nodes.leftBtn);
    await this.waitForPressAsync(this.below.nodes.leftBtn.clicked, token);
    await this.completeStepAsync();
  }
}

test.each([
  { ending: 'finished', result: true, steps: [2, 3], next: undefined },
  { ending: 'skipped', result: false, steps: [2], next: undefined },
  { ending: 'closed', result: false, steps: [2], next: 2 },
])('a walkthrough goes on where the server stands, and is $ending', async ({ ending, ...expected }) => {
  const { scope, screen, player, play, see, press, canPress, until, game, wait } = await headlessClient();
  const tutorials = scope.resolve(ITutorialController);
  offerTutorial(player, 'Tour', [0, 0, 0]);
  await play(tutorials.proceedTutorialStepAsync('Tour'));
  const order = { type: BlockingActionCommandType.None, source: BlockingActionSource.UserClick };
  const running = scope.resolve(IPopupQueue).openAsync(order, Tour, screen);
  const view = await see(TourView);
  expect([canPress(screen.nodes.leftBtn), canPress(screen.nodes.rightBtn)]).toEqual([true, false]);
  // It may still be on its way to its place.
  screen.nodes.leftBtn.transformModel.x += 150;
  await wait(50);
  expect([canPress(screen.nodes.leftBtn), canPress(screen.nodes.rightBtn)]).toEqual([true, false]);
  // On another screen the button has another place.
  screen.nodes.leftBtn.transformModel.x += 300;
  game.gameView.setSize(800, 600);
  await wait(50);
  expect([canPress(screen.nodes.leftBtn), canPress(screen.nodes.rightBtn)]).toEqual([true, false]);
  if (ending === 'skipped') {
    screen.nodes.rightBtn.doClick();
  } else if (ending === 'closed') {
    view.dismiss();
  } else {
    await press(screen.nodes.leftBtn);
    await until(() => view.steps.length === 2);
    // The second press of a double one must not reach the next page.
    expect(canPress(screen.nodes.leftBtn)).toBe(false);
    await press(screen.nodes.leftBtn);
  }
  const result = (await play(running)).value;
  const next = (await play(tutorials.nextTutorialStepAsync('Tour'))).value?.stepNumber;
  expect({ result, steps: view.steps, next }).toEqual(expected);
  expect([view.isDisposed, canPress(screen.nodes.rightBtn)]).toEqual([true, true]);
});

test.each(['lost', 'error'] as const)('who skips a walkthrough goes on though the server is gone: %s', async (kind) => {
  const { scope, screen, server, player, play, see, takeErrors } = await headlessClient();
  offerTutorial(player, 'Tour', [0, 0, 0]);
  const running = scope.resolve(IControllerFactory).createEx(Tour, screen).withContext(screen).runAsync();
  await see(TourView);
  server.faults.add({ kind, path: '/tutorials/' });
  screen.nodes.rightBtn.doClick();
  expect((await play(running, 3000)).value).toBe(false);
  takeErrors();
});

test('a walkthrough does not wait for a panel that has opened below its page', async () => {
  const { scope, screen, player, create, see, play } = await headlessClient();
  offerTutorial(player, 'Tour', [0, 0, 0]);
  const [page, panel] = [await create(TestPopup), await create(TestPopup)];
  const shown = [screen.showModalPopupV3Async(page), screen.showPopupV3Async(panel)];
  const running = scope.resolve(IControllerFactory).createEx(Tour, screen).withContext(page).runAsync();
  for (const popup of [await see(TourView), panel, page]) popup.dismiss();
  await play(Promise.all([running, ...shown]));
});

test('a tutorial turns one page at a time, and closes at one that fails', async () => {
  class HowToPlay extends tutorialPopup({ view: TestPopup, pages: 3 }) {
    protected async changePageAsync(page: number) {
      if (page === 3) throw new Error('no art');
      await this.controls.createAndInitializeAsync(TestItem, { parent: this.view.content });
    }
  }
  const { scope, screen, play, takeErrors } = await headlessClient();
  const { value: tutorial } = await play(
    scope.resolve(IControllerFactory).createEx(HowToPlay).withContext(screen).buildAsync(),
  );
  tutorial.start();
  await play(Promise.all([0, 4, 2, 3].map((page) => tutorial.tryChangePageAsync(page))));
  expect(tutorial.currentPage).toBe(2);
  await play(Promise.all([tutorial.tryChangePageAsync(3), tutorial.result]));
  expect(takeErrors()).toEqual([expect.stringContaining('An exception occurred when trying to change tutorial page')]);
});

test('the shade leaves no gap around a button whose edges lie between pixels', async () => {
  const { screen } = await headlessClient();
  const { leftBtn } = screen.nodes;
  leftBtn.boundingRect = { x: 0, y: 0, width: 100, height: 50 };
  leftBtn.transformModel.setPosition(10.6, 20.6);
  leftBtn.transformModel.scale = { x: 1.007, y: 1.014 };
  const pieces = new HighlightNode(screen.rootNode, [leftBtn]).children.map(({ boundingRect }) => boundingRect);
  const [above, below, left, right] = pieces as [Rectangle, Rectangle, Rectangle, Rectangle];
  expect([left.y, left.bottom, right.y, right.bottom]).toEqual([above.bottom, below.y, above.bottom, below.y]);
});
