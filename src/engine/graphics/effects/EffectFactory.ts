import { NotSupportedException } from '#core/errors';
import type { RenderSupport } from '../RenderSupport';
import { Blur } from './Blur';
import { Brightness } from './Brightness';
import { ColorOffset } from './ColorOffset';
import { Contrast } from './Contrast';
import { Displacement } from './Displacement';
import { EdgeMask } from './EdgeMask';
import type { Effect } from './Effect';
import { effectKinds } from './EffectRegistrator';
import { ExternalTexture } from './ExternalTexture';
import { Hue } from './Hue';
import { Joint } from './Joint';
import { Joint2 } from './Joint2';
import { Mask } from './Mask';
import { MultiLight } from './MultiLight';
import { MultiMask } from './MultiMask';
import { MultiTexture } from './MultiTexture';
import { NullEffect } from './NullEffect';
import { Saturation } from './Saturation';
import { SignedDistanceField } from './SignedDistanceField';
import { SupplementedAlphaMerge } from './SupplementedAlphaMerge';
import { VertexColor } from './VertexColor';
import { Yuv420BiPlanar } from './Yuv420BiPlanar';
import { YuvConversion } from './YuvConversion';

/** The simplest first. */
const effectClasses = [
  NullEffect,
  VertexColor,
  Brightness,
  Contrast,
  Saturation,
  Hue,
  ColorOffset,
  Mask,
  MultiMask,
  MultiTexture,
  Displacement,
  EdgeMask,
  YuvConversion,
  Yuv420BiPlanar,
  ExternalTexture,
  SupplementedAlphaMerge,
  Blur,
  SignedDistanceField,
  MultiLight,
  Joint,
  Joint2,
];

export class EffectFactory {
  constructor(private readonly renderSupport: RenderSupport) {}

  /** A new effect that is of all the kinds whose interface bits are set. */
  create(interfaceMask: number): Effect {
    const wanted = interfaceMask & ~effectKinds.nullInterface;
    const EffectClass = effectClasses.find(({ INTERFACE_MASK }) => (INTERFACE_MASK & wanted) === wanted);
    if (!EffectClass) throw new NotSupportedException(`No effect implements the interfaces ${interfaceMask}`);
    return new EffectClass(this.renderSupport);
  }
}
