/*
 * Toggles the app's shared hidden state of amounts, so every component that reads this state
 * follows.
 */
import { Eye, EyeOff } from 'lucide-react';
import { toggleAmountsHidden, useAmountsHidden } from '@/data/assets/display';
import { useText } from '@/texts';
import { IconButton } from '@/ui-kit/IconButton/IconButton';

/** Hides all amounts of the user, or shows them again. */
export function AmountsEye() {
  const t = useText();
  const isHidden = useAmountsHidden();
  // Icon and label change together: the open eye goes with the offer to hide amounts.
  return (
    <IconButton
      icon={isHidden ? EyeOff : Eye}
      size="small"
      label={t(isHidden ? 'assets_showAmounts' : 'assets_hideAmounts')}
      onClick={toggleAmountsHidden}
      className="text-secondary"
    />
  );
}
