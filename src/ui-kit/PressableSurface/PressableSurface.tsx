import { type ComponentProps, type PointerEvent, useEffect, useRef } from 'react';

const LONG_PRESS_MS = 500;

type ButtonPointerEvent = PointerEvent<HTMLButtonElement>;

type ButtonProps = ComponentProps<'button'>;

interface PressableSurfaceProps extends ButtonProps {
  /** Called instead of `onClick` on a long press. */
  onLongPress?: (() => void) | undefined;
  /** Whether the button grows while it is pressed, instead of changing its colour. */
  lift?: boolean;
}

const animationsOf = (element: Element) =>
  element
    .getAnimations({ subtree: true })
    .filter(({ effect }) => effect instanceof KeyframeEffect && effect.target === element);

/**
 * Merges the caller's props with those for the feedback. The caller's event handlers run first. The
 * `mergeProps` of Base UI can do more, but its script is too large.
 */
function mergeButtonProps(
  feedback: ButtonProps,
  { className = '', ...props }: ButtonProps,
): ButtonProps {
  const handlers = Object.entries(feedback).flatMap(([name, feedbackHandler]) => {
    if (typeof feedbackHandler !== 'function') return [];
    const callerHandler: unknown = props[name as keyof typeof props];
    const both = (event: unknown) => {
      if (typeof callerHandler === 'function') callerHandler(event);
      feedbackHandler(event);
    };
    return [[name, both]];
  });
  return {
    ...feedback,
    ...props,
    ...Object.fromEntries(handlers),
    className: `${className} ${feedback.className}`.trim(),
  };
}

/**
 * Unstyled button, on which everything that can be tapped is based. It shows feedback even for a
 * quick tap: the highlight fades in completely before it fades out.
 */
export function PressableSurface({ onLongPress, lift = false, ...props }: PressableSurfaceProps) {
  const pressCount = useRef(0);
  const longPressTimer = useRef(0);
  const wasLongPress = useRef(false);
  useEffect(() => () => clearTimeout(longPressTimer.current), []);

  const press = ({ currentTarget, button }: ButtonPointerEvent) => {
    if (button !== 0) return;
    pressCount.current += 1;
    wasLongPress.current = false;
    currentTarget.dataset.pressed = '';
    if (!onLongPress) return;
    longPressTimer.current = window.setTimeout(() => {
      wasLongPress.current = true;
      onLongPress();
    }, LONG_PRESS_MS);
  };
  const release = async ({ currentTarget }: ButtonPointerEvent) => {
    clearTimeout(longPressTimer.current);
    const releasedPress = pressCount.current;
    await Promise.allSettled(animationsOf(currentTarget).map(({ finished }) => finished));
    if (releasedPress === pressCount.current) delete currentTarget.dataset.pressed;
  };

  const feedback: ButtonProps = {
    type: 'button',
    className: lift ? 'pressable press-lift' : 'pressable',
    onPointerDown: press,
    onPointerUp: release,
    onPointerCancel: release,
    onPointerLeave: release,
  };
  if (onLongPress) {
    feedback.onContextMenu = (event) => event.preventDefault();
    // `detail` is 0 for keyboards and screen readers, which don't press before they click.
    feedback.onClickCapture = (event) =>
      event.detail > 0 && wasLongPress.current && event.stopPropagation();
  }
  return <button {...mergeButtonProps(feedback, props)} />;
}
