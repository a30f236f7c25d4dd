import { Button, type ButtonSize } from '../Button/Button';

interface BarButton {
  label: string;
  /** Without an action the button is disabled. */
  onClick?: (() => void) | undefined;
  loading?: boolean;
  /** It leaves the page or sheet, also while that waits for an answer. */
  'data-way-out'?: true;
}

interface TwoButtonBarProps {
  primary?: BarButton | undefined;
  secondary?: BarButton | undefined;
  size?: ButtonSize;
}

/** The way on at the end, the way out before it; one alone takes the whole width. */
export function TwoButtonBar({ primary, secondary, size }: TwoButtonBarProps) {
  return (
    <div className="flex gap-3">
      {secondary && (
        <Button kind="outlined" size={size} {...secondary} className="flex-1 basis-0" />
      )}
      {primary && <Button size={size} {...primary} className="flex-1 basis-0" />}
    </div>
  );
}
