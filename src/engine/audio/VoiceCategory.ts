import { enumTools } from '#core/records/enumTools';

/** The sounds of one category are made louder and quieter together. */
export enum VoiceCategory {
  None,
  Music,
  Video,
  Effect,
  Voice,
  Custom,
}
export const VoiceCategoryTools = /* @__PURE__ */ enumTools('VoiceCategory', VoiceCategory);
