import { mergeProps } from '@base-ui/react/merge-props';
import { type ComponentProps, type PointerEvent, useEffect, useRef } from 'react';

const LONG_PRESS_MS = 500;

type ButtonPointerEvent = PointerEvent<HTMLButtonElement>;

interface PressableSurfaceProps extends ComponentProps<'button'> {
  /** A second action, for a finger that stays. */
  onLongPress?: (() => void) | undefined;
  /** The surface grows a little under the finger instead of changing its colour. */
  lift?: boolean;
}

const fadesOn = (element: Element) =>
  element
    .getAnimations({ subtree: true })
    .filter(({ effect }) => effect instanceof KeyframeEffect && effect.target === element);

/**
 * The ground of everything that is tapped: a button without a look, which answers the finger.
 * A quick tap shows too: the highlight fades in whole before it fades out.
 */
export function PressableSurface({ onLongPress, lift = false, ...props }: PressableSurfaceProps) {
  const presses = useRef(0);
  const longPress = useRef(0);
  const wasLong = useRef(false);
  useEffect(() => () => clearTimeout(longPress.current), []);

  const press = ({ currentTarget, button }: ButtonPointerEvent) => {
    if (button !== 0) return;
    presses.current += 1;
    wasLong.current = false;
    currentTarget.dataset.pressed = '';
    if (!onLongPress) return;
    longPress.current = window.setTimeout(() => {
      wasLong.current = true;
      onLongPress();
    }, LONG_PRESS_MS);
  };
  const release = async ({ currentTarget }: ButtonPointerEvent) => {
    clearTimeout(longPress.current);
    const press = presses.current;
    await Promise.allSettled(fadesOn(currentTarget).map(({ finished }) => finished));
    if (press === presses.current) delete currentTarget.dataset.pressed;
  };

  const feedback: ComponentProps<'button'> = {
    type: 'button',
    className: lift ? 'pressable press-lift' : 'pressable',
    onPointerDown: press,
    onPointerUp: release,
    onPointerCancel: release,
    onPointerLeave: release,
  };
  if (onLongPress) {
    feedback.onContextMenu = (event) => event.preventDefault();
    feedback.onClickCapture = (event) => wasLong.current && event.stopPropagation();
  }
  return <button {...mergeProps<'button'>(feedback, props)} />;
}
