/*
 * Lays out the given actions as equally wide buttons in one row, each with its icon above its
 * label. A long label wraps and shrinks instead of widening its button.
 */
import type { LucideIcon } from 'lucide-react';
import { Icon } from '@/ui-kit/Icon';
import { PressableSurface } from '@/ui-kit/PressableSurface/PressableSurface';
import { ShrinkText } from '@/ui-kit/ShrinkText/ShrinkText';

export interface AccountButtonProps {
  readonly icon: LucideIcon;
  /**
   * Also serves as the React key, so labels must differ within a row.
   */
  readonly label: string;
  readonly onClick: () => void;
}

export const AccountButtonRow = ({
  actions,
}: {
  readonly actions: readonly AccountButtonProps[];
}) => (
  <div className="flex justify-around gap-1 px-2 pt-5 pb-4">
    {actions.map(({ icon, label, onClick }) => (
      <PressableSurface
        key={label}
        onClick={onClick}
        className="flex min-w-0 flex-1 flex-col items-center gap-2 rounded-xl py-1"
      >
        <span className="grid size-11 place-items-center rounded-[14px] bg-surface">
          <Icon icon={icon} size={22} />
        </span>
        <ShrinkText wraps min={8} className="text-center font-medium text-11 min-[360px]:text-12">
          {label}
        </ShrinkText>
      </PressableSurface>
    ))}
  </div>
);
