import { mergeProps } from '@base-ui/react/merge-props';
import { type ComponentProps, type PointerEvent, useEffect, useRef } from 'react';

const FADE_IN_MS = 120;
const LONG_PRESS_MS = 500;

type ButtonPointerEvent = PointerEvent<HTMLButtonElement>;

interface PressableSurfaceProps extends ComponentProps<'button'> {
  /** A second action, for a finger that stays. */
  onLongPress?: (() => void) | undefined;
  /** The surface grows a little under the finger instead of changing its colour. */
  lift?: boolean;
}

/**
 * The ground of everything that is tapped: a button without a look, which answers the finger.
 * A quick tap shows too: the highlight fades in whole before it fades out.
 */
export function PressableSurface({ onLongPress, lift = false, ...props }: PressableSurfaceProps) {
  const pressedAt = useRef(0);
  const longPress = useRef(0);
  const wasLong = useRef(false);
  useEffect(() => () => clearTimeout(longPress.current), []);

  const press = ({ currentTarget, timeStamp, button }: ButtonPointerEvent) => {
    if (button !== 0) return;
    pressedAt.current = timeStamp;
    wasLong.current = false;
    currentTarget.dataset.pressed = '';
    if (!onLongPress) return;
    longPress.current = window.setTimeout(() => {
      wasLong.current = true;
      onLongPress();
    }, LONG_PRESS_MS);
  };
  const release = ({ currentTarget, timeStamp }: ButtonPointerEvent) => {
    clearTimeout(longPress.current);
    const press = pressedAt.current;
    const fadeOut = () => {
      if (press === pressedAt.current) delete currentTarget.dataset.pressed;
    };
    setTimeout(fadeOut, press + FADE_IN_MS - timeStamp);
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
