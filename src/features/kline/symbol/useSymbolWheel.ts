import {
  type RefObject,
  useEffect,
  useEffectEvent,
  useLayoutEffect,
  useRef,
  useState,
} from 'react';
import { useWheelFinger } from '@/ui-kit/Wheel/useWheelFinger';
import { WheelMotion } from '@/ui-kit/Wheel/WheelMotion';

/** As high as the bar: one symbol is in view at a time. */
export const ROW = 44;
/** Whoever flicks through the symbols doesn't want to wait for each. */
const PAUSE_MS = 1000;

interface SymbolWheel {
  readonly wheel: RefObject<HTMLElement | null>;
  readonly count: number;
  readonly index: number;
  /** Called when the wheel has rested on another row for a while. */
  readonly onChoose: (index: number) => void;
}

/** Answers where the wheel stands, in rows, and what its element listens to. */
export function useSymbolWheel({ wheel, count, index, onChoose }: SymbolWheel) {
  const [position, setPosition] = useState(index);
  const [motion] = useState(() => new WheelMotion(setPosition));
  const timer = useRef<ReturnType<typeof setTimeout>>(undefined);
  const choose = useEffectEvent(onChoose);
  const finger = useWheelFinger(wheel, motion, ROW, (row) => {
    clearTimeout(timer.current);
    if (row !== index) timer.current = setTimeout(() => choose(row), PAUSE_MS);
  });
  useLayoutEffect(() => {
    motion.lastRow = count - 1;
    motion.jumpTo(index);
    return () => clearTimeout(timer.current);
  }, [motion, count, index]);
  useEffect(() => () => motion.jumpTo(motion.target), [motion]);
  return { position, finger };
}
