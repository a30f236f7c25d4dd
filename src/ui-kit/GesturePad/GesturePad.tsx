import {
  type KeyboardEvent,
  type PointerEvent,
  useEffect,
  useEffectEvent,
  useRef,
  useState,
} from 'react';
import { vibrateBriefly } from '@/platform/haptics';
import { PAD_SIZE, POINT_RADIUS, POINTS, type Position, pointAt } from './patternPoints';

interface GesturePadProps {
  label: string;
  /**
   * Called with the points of a finished pattern in their order, numbered 0 to 8 from the top left.
   * Returns whether the pattern is right. A wrong pattern stays visible for `MISTAKE_MS`, in the
   * colour for errors.
   */
  onDrawn: (points: readonly number[]) => boolean | Promise<boolean>;
  /** Called with the points joined so far. Empty when a pattern is started or cleared. */
  onChange?: (points: readonly number[]) => void;
}

const MISTAKE_MS = 1_000;

/**
 * Pad for drawing a pattern through nine points, as for an app lock. With a keyboard, type 1 to 9,
 * then Enter.
 */
export function GesturePad({ label, onDrawn, onChange }: GesturePadProps) {
  const pad = useRef<SVGSVGElement>(null);
  const [points, setPoints] = useState<readonly number[]>([]);
  const [finger, setFinger] = useState<Position | null>(null);
  const [isWrong, setWrong] = useState(false);
  const drawing = useRef<number[] | null>(null);
  /** `pointerId` of the finger that draws. Others may rest on the screen. */
  const drawingFinger = useRef<number | null>(null);
  const isChecking = useRef(false);

  const updatePoints = (next: readonly number[]) => {
    setPoints([...next]);
    onChange?.([...next]);
  };
  const clear = useEffectEvent(() => {
    setWrong(false);
    updatePoints([]);
  });
  useEffect(() => {
    if (!isWrong) return;
    const timer = setTimeout(() => clear(), MISTAKE_MS);
    return () => clearTimeout(timer);
  }, [isWrong]);

  const startPattern = () => {
    drawing.current = [];
    setWrong(false);
    updatePoints([]);
  };
  const joinPoint = (point: number) => {
    if (point < 0 || !drawing.current || drawing.current.includes(point)) return;
    drawing.current.push(point);
    vibrateBriefly();
    updatePoints(drawing.current);
  };
  async function submitPattern() {
    const drawn = drawing.current;
    drawing.current = null;
    setFinger(null);
    if (!drawn?.length) return;
    isChecking.current = true;
    try {
      if (await onDrawn(drawn)) updatePoints([]);
      else setWrong(true);
    } finally {
      isChecking.current = false;
    }
  }

  const positionOf = ({ clientX, clientY }: { clientX: number; clientY: number }): Position => {
    const { left, top, width } = pad.current?.getBoundingClientRect() ?? new DOMRect(0, 0, 1, 1);
    const scale = PAD_SIZE / width;
    return { x: (clientX - left) * scale, y: (clientY - top) * scale };
  };
  const follow = ({ nativeEvent }: PointerEvent) => {
    if (!drawing.current || nativeEvent.pointerId !== drawingFinger.current) return;
    // A fast finger can pass several points between two events.
    const skippedEvents = nativeEvent.getCoalescedEvents?.() ?? [];
    for (const event of [...skippedEvents, nativeEvent]) joinPoint(pointAt(positionOf(event)));
    setFinger(positionOf(nativeEvent));
  };
  const press = (event: PointerEvent<SVGSVGElement>) => {
    const { current: drawingId } = drawingFinger;
    // Check the capture too, as the browser may not have reported the end of a gesture.
    const isOtherDrawing =
      drawingId !== null &&
      drawingId !== event.pointerId &&
      event.currentTarget.hasPointerCapture(drawingId);
    if (isChecking.current || isOtherDrawing) return;
    drawingFinger.current = event.pointerId;
    event.currentTarget.setPointerCapture(event.pointerId);
    startPattern();
    follow(event);
  };
  const lift = ({ pointerId }: PointerEvent) => {
    if (pointerId !== drawingFinger.current) return;
    drawingFinger.current = null;
    void submitPattern();
  };
  /**
   * The system has interrupted the gesture. An unfinished pattern must not count as a wrong one.
   */
  const cancel = ({ pointerId }: PointerEvent) => {
    if (pointerId !== drawingFinger.current) return;
    drawingFinger.current = null;
    drawing.current = null;
    setFinger(null);
    updatePoints([]);
  };
  const handleKey = ({ key }: KeyboardEvent) => {
    if (isChecking.current) return;
    if (key === 'Enter') void submitPattern();
    if (!/^[1-9]$/.test(key)) return;
    if (!drawing.current) startPattern();
    joinPoint(Number(key) - 1);
  };

  const colour = isWrong ? 'text-danger' : 'text-accent';
  const line = [...points.flatMap((point) => POINTS[point] ?? []), ...(finger ? [finger] : [])];
  return (
    <svg
      ref={pad}
      role="application"
      aria-label={label}
      // biome-ignore lint/a11y/noNoninteractiveTabindex: the pad can be used with the keyboard
      tabIndex={0}
      viewBox={`-2 -2 ${PAD_SIZE + 4} ${PAD_SIZE + 4}`}
      onPointerDown={press}
      // Prevents the focus ring for fingers and mice. Only keyboard users need it.
      onMouseDown={(event) => event.preventDefault()}
      onPointerMove={follow}
      onPointerUp={lift}
      onPointerCancel={cancel}
      onKeyDown={handleKey}
      className={`mx-auto block w-full max-w-81.25 touch-none select-none rounded-xl ${colour}`}
    >
      {points.length > 0 && (
        <polyline
          points={line.map(({ x, y }) => `${x},${y}`).join(' ')}
          className="fill-none stroke-current"
          strokeWidth={2.5}
          strokeLinejoin="round"
          strokeLinecap="round"
        />
      )}
      {POINTS.map(({ x, y }, index) => {
        const isJoined = points.includes(index);
        return (
          <g key={`${x} ${y}`}>
            <circle
              cx={x}
              cy={y}
              r={POINT_RADIUS}
              className={
                isJoined ? 'fill-current/12 stroke-current' : 'fill-transparent stroke-n300'
              }
            />
            <circle
              cx={x}
              cy={y}
              r={isJoined ? 12 : 5}
              className={`transition-[r] duration-100 ${isJoined ? 'fill-current' : 'fill-n300'}`}
            />
          </g>
        );
      })}
    </svg>
  );
}
