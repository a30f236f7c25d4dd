import { type ReactNode, useLayoutEffect, useRef } from 'react';
import { pageStack } from '../stack/pageStack';
import { PAGE_MOTION, prefersReducedMotion } from './animatePageMove';

const pageOf = (element: Element) => element.closest('[data-page]');

/** Returns the position that the element has while its page isn't moving. */
function restingPositionOf(element: Element) {
  const { x, y, width } = element.getBoundingClientRect();
  const page = pageOf(element)?.getBoundingClientRect();
  const stack = pageOf(element)?.parentElement?.getBoundingClientRect();
  return {
    x: x - (page?.x ?? 0) + (stack?.x ?? 0),
    y: y - (page?.y ?? 0) + (stack?.y ?? 0),
    width,
  };
}

/**
 * Animates a copy of the element above both pages. Returns the function that ends the animation.
 */
function animateCopy(from: HTMLElement, to: HTMLElement): () => void {
  const [start, end] = [restingPositionOf(from), restingPositionOf(to)];
  const copy = to.cloneNode(true) as HTMLElement;
  copy.removeAttribute('data-shared-element');
  copy.style.cssText = `position: fixed; z-index: 1; left: ${end.x}px; top: ${end.y}px; transform-origin: 0 0; pointer-events: none`;
  document.body.append(copy);
  const startTransform = `translate(${start.x - end.x}px, ${start.y - end.y}px) scale(${start.width / end.width})`;
  const animation = copy.animate(
    [{ transform: startTransform }, { transform: 'none' }],
    PAGE_MOTION,
  );
  for (const { style } of [from, to]) style.opacity = '0';
  const stop = () => {
    copy.remove();
    for (const { style } of [from, to]) style.opacity = '';
  };
  animation.onfinish = stop;
  return stop;
}

interface SharedElementProps {
  /** Has to be the same on both pages, and must not be used elsewhere. */
  readonly name: string;
  readonly children: ReactNode;
}

/**
 * Shared element transition: when a page opens or closes, the element moves from its position on
 * one page to its position on the other.
 */
export function SharedElement({ name, children }: SharedElementProps) {
  const element = useRef<HTMLSpanElement>(null);
  useLayoutEffect(() => {
    const to = element.current;
    const { move } = pageStack.getState();
    if (!to || !move || move.followsFinger || prefersReducedMotion()) return;
    const others = document.querySelectorAll<HTMLElement>(
      `[data-shared-element="${CSS.escape(name)}"]`,
    );
    const from = [...others].find(
      (other) => pageOf(other) !== pageOf(to) && other.getClientRects().length > 0,
    );
    return from && animateCopy(from, to);
  }, [name]);
  return (
    <span ref={element} data-shared-element={name} className="grid shrink-0">
      {children}
    </span>
  );
}
