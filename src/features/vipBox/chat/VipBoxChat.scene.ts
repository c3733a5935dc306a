import {
  box,
  button,
  column,
  holder,
  label,
  picture,
  row,
  scene,
  scrollBar,
  sprite,
  states,
  text,
  textEditor,
} from '#engine/scene/contract';
import { bare, thing } from '#engine/scene/pieces';

export const chatLayout = {
  width: 720,
  areaHeight: 316,
  /** Between the edge of a bubble and its text. */
  padding: 12,
  gap: 8,
  bubbleWidth: 500,
  inputHeight: 56,
  /** The field grows over the conversation; a text that needs more shrinks. */
  highestInput: 220,
} as const;
const { width, areaHeight, bubbleWidth, inputHeight } = chatLayout;
const rowWidth = width - 20;

export const vipBoxChat = scene({
  path: 'Chat/VIPBox/sceneVIPBoxChat.object',
  root: 'popup',
  title: 'VIP Chat',
  nodes: {
    body: box(
      { size: [width, areaHeight + 148] },
      {
        manager: row(
          { size: [width, 64], at: [0, 0], gap: 12, align: 'left' },
          {
            frame: box(
              { size: [60, 60], look: 'tile', tint: 'raised' },
              { photoPlaceholder: bare(52, 52, { pin: 'center' }) },
            ),
            about: column(
              { size: [500, 60], gap: 0, align: 'left' },
              {
                managerName: text('Your manager', { size: [420, 32], fontSize: 24, color: 'gold', align: 'left' }),
                managerStatus: text('', { size: [420, 24], fontSize: 16, color: 'quiet', align: 'left' }),
              },
            ),
            onlineStates: states(['Offline', 'Online'], {
              away: row(
                { gap: 8, shownIn: ['Offline'] },
                {
                  dot: picture('dot', { tint: 'quiet', size: [14, 14] }),
                  words: label('Away', { size: [70, 24], fontSize: 17, align: 'left' }),
                },
              ),
              here: row(
                { gap: 8, shownIn: ['Online'] },
                {
                  dot: picture('dot', { tint: 'go', size: [14, 14] }),
                  words: label('Online', { size: [70, 24], fontSize: 17, align: 'left' }),
                },
              ),
            }).with({ size: [110, 32], flow: 'stack' }),
          },
        ),
        ground: picture('field', { size: [width, areaHeight], at: [0, 72] }),
        chatArea: bare(rowWidth, areaHeight - 12, { at: [6, 78] }),
        chatScrollBar: scrollBar(8, areaHeight - 16)
          .with({ at: [width - 12, 80] })
          .containing({ thumb: sprite('dot', { tint: 'accent', size: [8, 48], at: [0, 0] }) }),
        typingPanel: holder(width, 60)
          .with({ at: [0, areaHeight + 84] })
          .containing({
            inputGround: sprite('field', { size: [width - 152, inputHeight], at: [0, 0] }),
            messageInput: textEditor({
              look: 'none',
              size: [width - 152, inputHeight],
              at: [0, 0],
              fontSize: 20,
              lines: 2,
              align: 'left',
            }),
            sendBtn: button('Up', 'Dis').with({ tint: 'go', size: [140, 56], at: [width - 140, 0], fontSize: 22 }),
          }),
        blobPlaceholder: bare(420, 56, { at: [20, areaHeight + 20] }),
      },
    ),
    closeBtn: button(),
  },
});

export const vipBoxMaxCharactersBlob = scene({
  path: 'Chat/VIPBox/sceneVIPBoxChatBlobMaxCharactersExcided.object',
  size: [420, 56],
  look: 'plate',
  tint: 'stop',
  nodes: { why: label('This message is too long.', { size: [380, 30], fontSize: 20 }) },
});

export const vipBoxUnderMaintenancePopup = scene({
  path: 'Chat/UnderMaintenancePopup/scene.object',
  root: 'popup',
  title: 'Back Soon',
  about: 'hammer and wrench',
  nodes: {
    why: label('Your VIP manager cannot be reached right now.\nPlease come back in a little while.', {
      size: [480, 64],
      fontSize: 22,
      lines: 2,
    }),
    okBtn: button(),
  },
});

const message = { size: [bubbleWidth - 24, 26], at: [12, 12], fontSize: 19, align: 'left', lines: 2 } as const;
const messageRow = { size: [rowWidth, 50], max: 100 } as const;

export const vipBoxManagerMessage = scene({
  ...messageRow,
  path: 'Chat/VIPBox/managerMessage.object',
  nodes: {
    bubble: sprite('tile', { tint: 'raised', size: [bubbleWidth, 50], at: [0, 0] }),
    messageText: text('Hello!', message),
  },
});
export const vipBoxUserMessage = scene({
  ...messageRow,
  path: 'Chat/VIPBox/userMessage.object',
  nodes: {
    bubble: sprite('tile', { tint: 'accent', size: [bubbleWidth, 50], at: [0, 0] }),
    messageText: text('Hello!', message),
  },
});
export const vipBoxNotDeliveredMessage = scene({
  ...messageRow,
  path: 'Chat/VIPBox/notDeliveredMessage.object',
  nodes: {
    bubble: sprite('tile', { tint: 'stop', size: [bubbleWidth, 50], at: [0, 0] }),
    messageText: text('Hello!', message),
    notice: bare(120, 44, { at: [0, 0] }).containing({
      sign: thing('warning', 24, { pin: 'left' }),
      words: label('Not delivered', { size: [90, 20], fontSize: 13, pin: 'right' }),
    }),
  },
});
