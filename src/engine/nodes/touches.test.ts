import { expect, test } from 'vitest';
import { headlessGame } from '#test/headlessGame';
import { Rectangle } from '../graphics/math/Rectangle';
import { Touch } from '../input/Touch';
import { ButtonNode } from './ButtonNode';
import { CheckBoxNode } from './CheckBoxNode';
import type { ContainerNode } from './ContainerNode';
import { ControlNode } from './ControlNode';
import { BeginTouchEvent, CancelTouchEvent, EndTouchEvent, MoveTouchEvent } from './events';
import { SceneLayer } from './SceneLayer';
import { TouchableNode } from './TouchableNode';

const inside = { x: 50, y: 50 };
const kinds = { begin: BeginTouchEvent, move: MoveTouchEvent, end: EndTouchEvent, cancel: CancelTouchEvent };

function place<T extends ContainerNode>(parent: ContainerNode, node: T, id = ''): T {
  node.id = id;
  node.boundingRect = new Rectangle(0, 0, 100, 100);
  parent.addChild(node);
  return node;
}

test.each([
  [ButtonNode, 'begin end', 1, false],
  [ButtonNode, 'begin', 0, true],
  [ButtonNode, 'begin move-out end-out', 0, false],
  [ButtonNode, 'begin move-out move end', 1, false],
  [ButtonNode, 'begin cancel end', 0, false],
  [ButtonNode, 'begin move-out end-out move end', 0, false],
  [ButtonNode, 'begin disable end enable move end', 0, false],
  [CheckBoxNode, 'begin end', 1, true],
  [CheckBoxNode, 'begin end begin end', 2, false],
  [CheckBoxNode, 'begin end-out', 0, false],
  [CheckBoxNode, 'move end', 0, false],
])('%o: %s gives %i clicks', (type, steps, clicks, isChecked) => {
  const { game, play } = headlessGame();
  const button = place(game.root, new type(game));
  let count = 0;
  button.clicked.add(() => count++, button);
  play();
  for (const step of steps.split(' ')) {
    const [kind, isOutside] = step.split('-');
    if (kind!.endsWith('able')) button.disabled = kind === 'disable';
    else button.processEvent(new kinds[kind as keyof typeof kinds](new Touch(isOutside ? { x: 150, y: 50 } : inside)));
  }
  expect([count, button.checked]).toEqual([clicks, isChecked]);
});

test.each<[string, (top: TouchableNode) => unknown, string]>([
  ['as it is', () => {}, 'top'],
  ['disabled', (top) => (top.disabled = true), 'beneath'],
  ['invisible', (top) => (top.visible = false), 'beneath'],
  ['inactive', (top) => (top.active = false), 'beneath'],
  ['drawn first', (top) => (top.drawOrder = -1), 'beneath'],
  ['not accepting', (top) => (top.acceptTouch = false), 'beneath'],
  ['with a small area', (top) => (top.touchableArea = new Rectangle(0, 0, 10, 10)), 'beneath'],
  ['with a hit tester that refuses', (top) => top.hitTesters.push({ hitTest: () => false }), 'beneath'],
  ['scaled to nothing', (top) => top.transformModel.setScale(0), 'beneath'],
])('the upper of two nodes, %s', (_, change, taker) => {
  const { game, tap } = headlessGame();
  place(game.root, new ButtonNode(game), 'beneath');
  change(place(game.root, new TouchableNode(game), 'top'));
  expect(tap(inside)?.id).toBe(taker);
  expect(new SceneLayer().findTouchTarget(game.root, inside)?.id).toBe(taker);
});

test('the ancestors of an accepter hear of the event from the inside out, until one captures it', () => {
  const { game, play } = headlessGame();
  const outer = place(game.root, new TouchableNode(game), 'outer');
  const scroller = place(outer, new TouchableNode(game), 'scroller');
  const frame = place(scroller, new TouchableNode(game), 'frame');
  const [beneath, button] = ['beneath', 'button'].map((id) => place(frame, new ButtonNode(game), id));
  const heard: string[] = [];
  for (const node of [outer, scroller, frame, beneath!, button!]) {
    node.eventOccured.add(() => heard.push(node.id), node);
    node.touchEvent.add(() => heard.push(`${node.id} takes it`), node);
  }
  scroller.eventOccured.add((event) => event.capture(scroller), scroller);
  play();
  const event = new BeginTouchEvent(new Touch(inside));
  new SceneLayer().sendEvent(game.root, event);
  expect(heard).toEqual(['button', 'button takes it', 'frame', 'scroller']);
  event.accept(outer);
  event.ignore();
  expect([event.isAccepted, event.accepter === scroller]).toEqual([true, true]);
});

test('a plain control takes touches on what it shows from its first listener on, and may give them back', () => {
  const { game, tap } = headlessGame();
  place(game.root, new ButtonNode(game), 'beneath');
  const control = new ControlNode(game);
  place(control, new ControlNode(game));
  game.root.addChild(control);
  expect(tap(inside)?.id).toBe('beneath');
  control.touchEvent.add(() => {}, control);
  expect(tap(inside)).toBe(control);
  control.touchEvent.add((_, event) => event.ignore(), control);
  expect(tap(inside)?.id).toBe('beneath');
});

test('a click may dispose the whole scene', () => {
  const { game, tap, play } = headlessGame();
  const popup = place(game.root, new TouchableNode(game));
  const close = place(popup, new ButtonNode(game));
  close.clicked.add(popup.dispose, popup);
  tap(close);
  play();
  expect(game.livingNodes).toBe(1);
});
