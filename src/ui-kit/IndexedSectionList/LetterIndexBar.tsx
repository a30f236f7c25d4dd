import { type CSSProperties, type PointerEvent, useRef, useState } from 'react';
import { tick } from '@/platform/haptics';

interface LetterIndexBarProps {
  letters: readonly string[];
  /** The letter of what is in view. */
  marked: string | undefined;
  /** `swept` while a finger runs along the letters: the list has to be there at once. */
  onChoose: (letter: string, swept: boolean) => void;
}

/** The letters at the edge of a long list: to tap, or to run a finger along. */
export function LetterIndexBar({ letters, marked, onChoose }: LetterIndexBarProps) {
  const cells = useRef<HTMLDivElement>(null);
  const [swept, setSwept] = useState<string | null>(null);

  const sweep = ({ clientY, buttons, pointerId }: PointerEvent) => {
    const box = cells.current?.getBoundingClientRect();
    if (!box || buttons === 0) return;
    const place = Math.floor(((clientY - box.top) / box.height) * letters.length);
    const letter = letters[Math.min(Math.max(place, 0), letters.length - 1)];
    if (letter === undefined || letter === swept) return;
    // From here on the letters hear nothing: the sweep ends in no tap.
    cells.current?.setPointerCapture(pointerId);
    setSwept(letter);
    tick();
    onChoose(letter, true);
  };
  const end = () => setSwept(null);

  return (
    <div className="letter-index" style={{ '--count': letters.length } as CSSProperties}>
      <div
        ref={cells}
        onPointerMove={sweep}
        onPointerUp={end}
        onPointerCancel={end}
        className="touch-none"
      >
        {letters.map((letter) => (
          <button
            key={letter}
            type="button"
            aria-current={letter === marked}
            onClick={() => onChoose(letter, false)}
            className="letter"
          >
            {letter}
            {letter === swept && (
              <span aria-hidden className="letter-bubble">
                {letter}
              </span>
            )}
          </button>
        ))}
      </div>
    </div>
  );
}
