/*
 * Lays out the keys in three columns of four rows: operators, digits, and shares with the close
 * key. A tap passes the key's value to `calculator.press`, which computes the new text, so nothing
 * is stored here. A long press on delete clears the whole amount. The layout stays left to right
 * in every language.
 */
import { Delete, Divide, type LucideIcon, Minus, Plus, X } from 'lucide-react';
import type { ReactNode } from 'react';
import { numberSymbols } from '@/lib/numbers';
import { useText } from '@/texts';
import { Icon } from '../Icon';
import { PressableSurface } from '../PressableSurface/PressableSurface';
import type { Calculator } from './CalculatorKeypad';
import type { CalculatorKey, Operator, Share } from './calculation';

/**
 * The values are the signs × and ÷, which the calculation expects, not * and /. They also serve as
 * accessible names, since the keys show only icons.
 */
const OPERATORS: [Operator, LucideIcon][] = [
  ['+', Plus],
  ['-', Minus],
  ['×', X],
  ['÷', Divide],
];
/**
 * Eleven keys in rows of three; the delete key fills the twelfth place. The point is always the
 * value that is pressed, while its key shows the decimal separator of the user's number format.
 */
const DIGITS: CalculatorKey[] = ['1', '2', '3', '4', '5', '6', '7', '8', '9', '.', '0'];
const SHARES: Share[] = ['25%', '50%', 'Max'];

interface KeypadKeysProps {
  calculator: Calculator;
  onClose: () => void;
}

export function KeypadKeys({ calculator, onClose }: KeypadKeysProps) {
  const t = useText();
  // Returns a handler for the key, so that it can be passed directly as `onClick`.
  const press = (key: CalculatorKey) => () => calculator.press(key);
  return (
    <div dir="ltr" className="grid grid-cols-[110fr_464fr_120fr] gap-4">
      <div className="grid gap-2 rounded-lg bg-fill">
        {OPERATORS.map(([key, icon]) => (
          <Key key={key} label={key} onClick={press(key)}>
            <Icon icon={icon} />
          </Key>
        ))}
      </div>
      <div className="grid grid-cols-3 gap-2">
        {DIGITS.map((key) => (
          <Key key={key} onClick={press(key)}>
            {key === '.' ? numberSymbols().decimalSeparator : key}
          </Key>
        ))}
        <Key label={t('kit_delete')} onClick={press('delete')} onLongPress={calculator.clear}>
          <Icon icon={Delete} />
        </Key>
      </div>
      <div className="grid gap-2">
        {SHARES.map((key) => (
          <Key key={key} framed onClick={press(key)}>
            {key}
          </Key>
        ))}
        <Key framed onClick={onClose}>
          <span className="text-12 text-secondary">{t('kit_close')}</span>
        </Key>
      </div>
    </div>
  );
}

interface KeyProps {
  children: ReactNode;
  /**
   * Accessible name, needed where the content is an icon. Without it, the text of the key is its
   * name.
   */
  label?: string;
  framed?: boolean;
  onClick: () => void;
  onLongPress?: () => void;
}

/**
 * The height follows the screen within limits: 8.5% of 600 pixels is 51, but a screen of 400
 * pixels gets the minimum of 36 instead of 34.
 */
function Key({ children, label, framed = false, onClick, onLongPress }: KeyProps) {
  return (
    <PressableSurface
      aria-label={label}
      onClick={onClick}
      onLongPress={onLongPress}
      className={`flex h-[clamp(36px,8.5dvh,55px)] min-w-0 items-center justify-center rounded-lg font-bold tabular-nums large:h-[clamp(36px,8.5dvh,65px)] ${framed ? 'border border-line-strong text-14' : 'text-20'}`}
    >
      {children}
    </PressableSurface>
  );
}
