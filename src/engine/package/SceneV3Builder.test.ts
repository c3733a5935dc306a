import { expect, test, vi } from 'vitest';
import { PackageWriter } from '#standin/art/PackageWriter';
import { SceneWriter } from '#standin/art/SceneWriter';
import { richPackage } from '#test/badInput/richPackage';
import { headlessGame } from '#test/headlessGame';
import { BinaryPackage } from '../content/BinaryPackage';
import type { ReaderContext } from '../content/readers';
import { MemoryStream } from '../content/streams';
import { ButtonNode } from '../nodes/ButtonNode';
import { ContainerNode } from '../nodes/ContainerNode';
import type { ControlNode } from '../nodes/ControlNode';
import { RenderStatesNode } from '../nodes/models/RenderStatesNode';
import { TextEditorNode } from '../nodes/text/TextEditorNode';
import { ResourceInfo } from '../resources/ResourceInfo';
import { layouts, none, RuleType, StateType, ValueType } from './format';
import { NodeType } from './nodeTypes';
import { SceneV3TypeReader } from './SceneV3TypeReader';

function reading(bytes: Uint8Array, contentManager?: object) {
  const headless = headlessGame();
  const from = new BinaryPackage(new MemoryStream(bytes), false, 'Quests');
  const context = { support: { game: headless.game, contentManager } } as ReaderContext;
  const read = (info = new ResourceInfo(ContainerNode, 'item')) =>
    new SceneV3TypeReader().readType(undefined, info, from, context);
  return { ...headless, read };
}
function written(write: (scene: SceneWriter) => unknown) {
  const scene = new SceneWriter(new PackageWriter());
  write(scene);
  scene.finish('item');
  return scene.file.finish();
}
function showRichScene() {
  const headless = reading(richPackage());
  const root = headless.read() as ControlNode;
  headless.game.root.addChild(root);
  return { ...headless, root, mover: root.findById('mover')!, button: root.findByIdAs(ButtonNode, 'button')! };
}

test('each read gives a tree of its own that is not cached; an unknown or empty scene gives nothing', () => {
  const { read } = reading(written((scene) => scene.node(NodeType.Container, { Id: 'only', Text: 'skipped' })));
  const info = new ResourceInfo(ContainerNode, 'item');
  expect([read(info)!.id, info.cachingAllowed, read() === read()]).toEqual(['only', false, false]);
  expect(read(new ResourceInfo(ContainerNode, 'other'))).toBeUndefined();
  expect(reading(written(() => {})).read()).toBeUndefined();
});

test('two node types of one code keep their own properties', () => {
  const bytes = written((scene) =>
    scene.node(NodeType.Container, { Visible: false }, [scene.node(NodeType.Container, { Id: 'child' })]),
  );
  const root = reading(bytes).read()!;
  expect([root.id, root.visible, root.children[0]!.id, root.children[0]!.visible]).toEqual(['', false, 'child', true]);
});

test("a signal drives a state machine: the entering and the transition's action run before the enter action", () => {
  const { root, mover, button, play } = showRichScene();
  button.doClick();
  expect([root.getCurrentStateId(), mover.visible]).toEqual(['Moving', false]);
  play(100);
  expect(mover.transformModel.positionX).toBe(0);
  play(100);
  expect(mover.transformModel.positionX).toBeCloseTo(20);
  expect(root.getStateActionDuration('Moving')).toBe(2 * 200 + 50 + 80 + 30 + 70);
  play(600);
  expect([mover.transformModel.positionX, mover.transformModel.angle]).toEqual([40, 90]);
  expect([button.hitTesters.length, root.getCurrentStateId()]).toEqual([0, 'Idle']);
});

test('bindings tie nodes to each other', () => {
  const { root, mover, button } = showRichScene();
  const editor = root.findByIdAs(TextEditorNode, 'editor')!;
  expect([editor.view, editor.cursor?.view?.visible]).toEqual([root.findById('view'), false]);
  expect(button.parentTransformModel).toBe(mover.transformModel);
  expect(button.hitTesters).toMatchObject([{ imageName: 'shape.png', edge: 128 }]);
  const { renderStates } = root.findByIdAs(RenderStatesNode, 'glow')!;
  expect(renderStates.blendState).toBe(root.game.renderSupport.blendStatesManager.additiveBlend);
  expect(renderStates.rasterizerContext?.scissor).toMatchObject({ width: 30, height: 40 });
});

test('a signal that goes to both states of a switch turns it once', () => {
  const file = new PackageWriter();
  const scene = new SceneWriter(file);
  const states = ['Off', 'On'].map((id) => file.add(layouts.state, { id }));
  const ruleIndex = file.add(layouts.parameterRule, { ruleType: RuleType.Signal });
  for (const [from, to] of [states, states.toReversed()]) {
    file.add(layouts.transition, { sourceStateIndex: from, targetStateIndex: to, ruleIndex });
  }
  scene.node(NodeType.Button, {}, [], file.add(layouts.state, { stateType: StateType.Exclusive, children: states }));
  const click = { sourceIndex: 0, signalName: 'Clicked', targetStates: states, targetRules: [ruleIndex] };
  scene.finish('item', { signalTranslatorIndices: [file.add(layouts.signalEventTranslator, click)] });
  const button = reading(file.finish()).read() as ButtonNode;
  button.doClick();
  expect(button.getCurrentStateId()).toBe('On');
});

test('a hit tester that the start state takes away has its picture when another state brings it back', () => {
  const file = new PackageWriter();
  const scene = new SceneWriter(file);
  const actions = [none, 0].map((hitTesterIndex) => file.add(layouts.hitTesterAction, { hitTesterIndex }));
  const states = ['Any', 'Shaped'].map((id, place) => ({
    id,
    rule: scene.eventRule(id),
    enterAction: actions[place]!,
  }));
  scene.node(NodeType.Button, {}, [], scene.stateMachine(states));
  const tester = { imageName: 'shape.png', transformNodeIndex: 0, filterNodeIndex: 0 };
  const bind = (actionIndex: number) => file.add(layouts.hitTesterBinding, { filterIndex: 0, actionIndex });
  scene.finish('item', {
    imageHitTesterIndices: [file.add(layouts.imageHitTester, tester)],
    hitTesterBindingIndices: actions.map(bind),
  });
  const load = vi.fn();
  const button = reading(file.finish(), { load }).read() as ButtonNode;
  button.initialize();
  button.postStateMachineEvent('Shaped');
  expect(load).toHaveBeenCalledWith(expect.anything(), 'shape.png');
});

const control = (scene: SceneWriter, rootState?: number) => scene.node(NodeType.Control, {}, [], rootState);
test.each<[string, (scene: SceneWriter) => unknown]>([
  ['node 1 is of the unknown type 999', (scene) => scene.node(999 as NodeType, {}, [control(scene)])],
  ['node 0 cannot be a child of node 0', (scene) => scene.node(NodeType.Container, {}, [0])],
  ['node 0 cannot be a child of node 1', (scene) => scene.node(NodeType.Container, {}, [control(scene), 0])],
  [
    'state 0 stands in two places',
    (scene) => control(scene, scene.file.add(layouts.state, { stateType: StateType.Exclusive, children: [0] })),
  ],
  ['action 0 holds itself', (scene) => scene.bind(control(scene), 'loop', scene.sequence([0]))],
  [
    'it is too large to be built',
    (scene) => {
      let action = scene.wait(1);
      for (let level = 0; level < 40; level++) action = scene.parallel([action, action]);
      scene.bind(control(scene), 'doubling', action);
    },
  ],
  [
    '"Position" of ControlNode takes no Boolean',
    (scene) => {
      const action = scene.file.add(layouts.discreteAction, { valueType: ValueType.Boolean });
      scene.bind(control(scene), 'move', scene.sequence([scene.bind(0, 'Position', action)]));
    },
  ],
  ['node 0 has no signal "id"', (scene) => scene.translate(control(scene), 'Id', scene.stateMachine([]), [])],
])('a damaged scene is named and leaves no node: %s', (what, write) => {
  using _ = vi.spyOn(console, 'error').mockReturnValue();
  const { read, game } = reading(written(write));
  const cause = expect.objectContaining({ message: expect.stringContaining(`Quests, scene "item": ${what}`) });
  expect(read).toThrow(expect.objectContaining({ message: 'Failed to read/build scene', cause }));
  expect(game.livingNodes).toBe(1);
});
