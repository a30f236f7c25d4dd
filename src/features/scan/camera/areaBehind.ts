import type { Area } from '@/platform/codes';

/**
 * The part of the camera's picture that lies behind an element. The picture fills its own element
 * and is cut off where the shapes differ (`object-fit: cover`).
 */
export function areaBehind(
  element: DOMRect,
  view: DOMRect,
  picture: { width: number; height: number },
): Area {
  const scale = Math.max(view.width / picture.width, view.height / picture.height);
  const left = view.left + (view.width - picture.width * scale) / 2;
  const top = view.top + (view.height - picture.height * scale) / 2;
  return {
    x: (element.left - left) / scale,
    y: (element.top - top) / scale,
    width: element.width / scale,
    height: element.height / scale,
  };
}
