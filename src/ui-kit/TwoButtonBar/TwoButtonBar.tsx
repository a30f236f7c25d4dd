import { Button, type ButtonSize } from '../Button/Button';

interface BarButton {
  label: string;
  /** Without it, the button is disabled. */
  onClick?: (() => void) | undefined;
  loading?: boolean;
  /**
   * Set it if the button closes the page or sheet. It then works even while the page waits for a
   * response.
   */
  'data-leave-button'?: true;
}

interface TwoButtonBarProps {
  primary?: BarButton | undefined;
  secondary?: BarButton | undefined;
  size?: ButtonSize;
}

/** The primary button is at the end. A single button takes the whole width. */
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
