import { GraphicsDeviceCapabilities } from '../enums';
import { AbstractDeviceSpecificProvider } from './AbstractDeviceSpecificProvider';
import { GlExtLoseContext } from './GlExtLoseContext';
import { GlExtRenderInfo } from './GlExtRenderInfo';
import { GraphicsDeviceSpecific } from './GraphicsDeviceSpecific';

const { Instancing, BlendMinMax, DepthTexture } = GraphicsDeviceCapabilities;

/** An extension works only after it was asked for, and must be asked for again in each new context. */
export class WebGlDeviceSpecificProvider extends AbstractDeviceSpecificProvider {
  getDeviceSpecific() {
    const { gl } = this.device.immediateContext;
    for (const name of this.getExtensions()) {
      if (/compressed_texture|element_index_uint/.test(name)) gl.getExtension(name);
    }
    const instancing = this.useCapabilities & Instancing ? gl.getExtension('ANGLE_instanced_arrays') : null;
    const minMax = this.useCapabilities & BlendMinMax ? gl.getExtension('EXT_blend_minmax') : null;
    const depthTexture = this.useCapabilities & DepthTexture ? gl.getExtension('WEBGL_depth_texture') : null;

    const specific = new GraphicsDeviceSpecific();
    specific.info.copyFrom({
      maxTextureUnit: gl.getParameter(gl.MAX_TEXTURE_IMAGE_UNITS) as number,
      maxTextureSize: gl.getParameter(gl.MAX_TEXTURE_SIZE) as number,
      // Each pair of taps takes a varying, and so does the centre.
      maxBlurRadius: Math.min(specific.info.maxBlurRadius, (gl.getParameter(gl.MAX_VARYING_VECTORS) as number) - 1),
      capabilities: (instancing ? Instancing : 0) | (minMax ? BlendMinMax : 0) | (depthTexture ? DepthTexture : 0),
      isSoftwareGL: new GlExtRenderInfo(this.device.immediateContext).isSoftwareGL,
      compressedFormats: [...((gl.getParameter(gl.COMPRESSED_TEXTURE_FORMATS) as Uint32Array | null) ?? [])],
    });
    if (instancing) {
      specific.instancedArrays = {
        drawElementsInstanced: instancing.drawElementsInstancedANGLE.bind(instancing),
        vertexAttribDivisor: instancing.vertexAttribDivisorANGLE.bind(instancing),
      };
    }
    specific.blendEquation = { isSupported: !!minMax };
    specific.loseContextSimulator = new GlExtLoseContext(this.device);
    return specific;
  }
}
