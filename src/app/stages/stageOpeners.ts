import { service } from '#core/di/service';
import type { IStage } from './IStage';
import type { IStageFactory } from './IStageFactory';
import type { FeatureStageParams } from './params/FeatureStageParams';
import type { SecretStoreStageParams } from './params/SecretStoreStageParams';
import type { SlotStageParams } from './params/SlotStageParams';

/** Imports the class of a stage that stands in a higher layer, and hands it to the factory. */
export type StageOpener<P> = (stages: IStageFactory, parameters: P) => Promise<IStage<P>>;

// Where one of these is not registered, the lobby opens instead.
export type ISlotStage = StageOpener<SlotStageParams>;
export const ISlotStage = service<ISlotStage>('ISlotStage');

export type IFeatureStage = StageOpener<FeatureStageParams>;
// Unprovided: no feature of this client is played without the lobby; a build with such a feature registers its stage.
export const IFeatureStage = service<IFeatureStage>('IFeatureStage');

export type ISecretStoreStage = StageOpener<SecretStoreStageParams>;
export const ISecretStoreStage = service<ISecretStoreStage>('ISecretStoreStage');
