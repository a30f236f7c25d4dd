import { type CSSProperties, type PointerEvent, useRef, useState } from 'react';
import { vibrateBriefly } from '@/platform/haptics';

interface LetterIndexBarProps {
  letters: readonly string[];
  /** Letter of the visible section. */
  markedLetter: string | undefined;
  /**
   * Called when a letter is chosen. `isDragging` is true while a finger moves along the letters:
   * the list must then jump without an animation.
   */
  onChoose: (letter: string, isDragging: boolean) => void;
}

/** Letters at the edge of a long list, to tap or to move a finger along. */
export function LetterIndexBar({ letters, markedLetter, onChoose }: LetterIndexBarProps) {
  const cells = useRef<HTMLDivElement>(null);
  const [draggedLetter, setDraggedLetter] = useState<string | null>(null);

  const handleDrag = ({ clientY, buttons, pointerId }: PointerEvent) => {
    const box = cells.current?.getBoundingClientRect();
    if (!box || buttons === 0) return;
    const index = Math.floor(((clientY - box.top) / box.height) * letters.length);
    const letter = letters[Math.min(Math.max(index, 0), letters.length - 1)];
    if (letter === undefined || letter === draggedLetter) return;
    // The letters no longer receive the pointer, so lifting the finger doesn't count as a tap on
    // one of them.
    cells.current?.setPointerCapture(pointerId);
    setDraggedLetter(letter);
    vibrateBriefly();
    onChoose(letter, true);
  };
  const endDrag = () => setDraggedLetter(null);

  return (
    <div className="letter-index" style={{ '--count': letters.length } as CSSProperties}>
      <div
        ref={cells}
        onPointerMove={handleDrag}
        onPointerUp={endDrag}
        onPointerCancel={endDrag}
        className="touch-none"
      >
        {letters.map((letter) => (
          <button
            key={letter}
            type="button"
            aria-current={letter === markedLetter}
            onClick={() => onChoose(letter, false)}
            className="letter"
          >
            {letter}
            {letter === draggedLetter && (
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
