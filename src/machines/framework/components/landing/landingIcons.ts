import type { ContainerBuilder } from '#core/di/ContainerBuilder';
import { service } from '#core/di/service';
import { ILandingCalculatorFactory } from '../../reels/stop/ILandingCalculatorFactory';
import { ConditionalLandingAnimator, LANDING_ANIMATION } from './landingAnimators';
import {
  ConditionalLandingAnimatorComponent,
  IconAnimationsComponent,
  LandingAnimatorsComponent,
} from './landingComponents';

export enum LandingIconType {
  Scatter = 'Scatter',
  Wild = 'Wild',
  Bonus = 'Bonus',
  CashIcons = 'CashIcons',
  MultiplierIcons = 'MultiplierIcons',
  SubstituteIcons = 'SubstituteIcons',
}

export type LandingIcons = { readonly [Kind in keyof typeof LandingIconType]?: readonly number[] };

export interface ILandingIconsConfig {
  readonly landingIcons: LandingIcons;
}
export const ILandingIconsConfig = service<ILandingIconsConfig>('ILandingIconsConfig');

/** Each id once, in the place of its first kind. */
export const distinctLandingIcons = ({ landingIcons }: ILandingIconsConfig) => [
  ...new Set(Object.values(landingIcons).flat()),
];

/**
 * Registers a conditional animator for each kind of icon: `registerLandingIcons(builder, { Scatter: [1] })`. A machine
 * that registers `ILandingIconsConfig` itself names only the kinds: `registerLandingIcons(builder, ['Scatter'])`.
 */
export function registerLandingIcons(builder: ContainerBuilder, icons: LandingIcons | (keyof LandingIcons)[]) {
  if (!Array.isArray(icons)) builder.register(ILandingIconsConfig, () => ({ landingIcons: icons }));
  builder.registerType(LandingAnimatorsComponent);
  builder.register(IconAnimationsComponent, (scope) => {
    const ids = distinctLandingIcons(scope.resolve(ILandingIconsConfig));
    return new IconAnimationsComponent(ids, 'anim', [LANDING_ANIMATION]);
  });
  for (const kind of Array.isArray(icons) ? icons : (Object.keys(icons) as (keyof LandingIcons)[])) {
    builder.register(ILandingCalculatorFactory, (scope) => {
      const ids = scope.resolve(ILandingIconsConfig).landingIcons[kind];
      return new ConditionalLandingAnimatorComponent(ConditionalLandingAnimator, false, ids);
    });
  }
}
