import { button, picture, scene, text, textEditor } from '#engine/scene/contract';

export const welcome = scene({
  path: 'Example/Welcome/screen.object',
  root: 'popup',
  title: 'Welcome',
  nodes: {
    card: picture('card', { size: [130, 150], tint: { of: 'Welcome' }, label: 'W', fontSize: 64 }),
    pressCount: text('Pressed 0 times'),
    nameField: textEditor(),
    pressBtn: button(),
  },
});
