/*
 * Flips the shared state that hides amounts and draws itself from that same state, so all
 * instances stay in step.
 */
import { Eye, EyeOff } from 'lucide-react';
import { toggleAmountsHidden, useAmountsHidden } from '@/data/assets/display';
import { useText } from '@/texts';
import { IconButton } from '@/ui-kit/IconButton/IconButton';

/** Button that hides or shows all of the user's amounts. */
export function HideAmountsButton() {
  const t = useText();
  const isHidden = useAmountsHidden();
  // The label names what a press will do, whereas the icon shows the current state.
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
