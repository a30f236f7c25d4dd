import {
  type RefObject,
  useEffect,
  useEffectEvent,
  useLayoutEffect,
  useRef,
  useState,
} from 'react';
import { useWheelGestures } from '@/ui-kit/Wheel/useWheelGestures';
import { WheelMotion } from '@/ui-kit/Wheel/WheelMotion';

/**
 * Height of a row in pixels. As high as the title, so that only one symbol is visible at a time.
 */
export const SYMBOL_ROW_PX = 44;
/**
 * Time before the displayed symbol is loaded, so that users can swipe through several without
 * waiting for each.
 */
const SELECTION_DELAY_MS = 1000;

interface SymbolWheelOptions {
  readonly wheel: RefObject<HTMLElement | null>;
  readonly count: number;
  readonly index: number;
  /** Called when the wheel has rested on another row for `SELECTION_DELAY_MS`. */
  readonly onChoose: (index: number) => void;
}

/** Returns the position of the wheel, in rows, and the event handlers for its element. */
export function useSymbolWheel({ wheel, count, index, onChoose }: SymbolWheelOptions) {
  const [position, setPosition] = useState(index);
  const [motion] = useState(() => new WheelMotion(setPosition));
  const timer = useRef<ReturnType<typeof setTimeout>>(undefined);
  const choose = useEffectEvent(onChoose);
  const touchHandlers = useWheelGestures(wheel, motion, SYMBOL_ROW_PX, (row) => {
    clearTimeout(timer.current);
    if (row !== index) timer.current = setTimeout(() => choose(row), SELECTION_DELAY_MS);
  });
  useLayoutEffect(() => {
    motion.lastRow = count - 1;
    motion.jumpTo(index);
    return () => clearTimeout(timer.current);
  }, [motion, count, index]);
  // When the page is covered or closed, ends the animation at its target.
  useEffect(() => () => motion.jumpTo(motion.target), [motion]);
  return { position, touchHandlers };
}
