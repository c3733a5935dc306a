/** The part of a render target that a projection fills: a rectangle in pixels, counted from the top left corner. */
export { Rectangle as ViewPort } from './math/Rectangle';
