import { Icon } from '@/ui-kit/Icon';
import { PressableSurface } from '@/ui-kit/PressableSurface/PressableSurface';
import type { AccountButtonProps } from '@/views/assets';

/** Actions for a coin, always visible at the bottom of its page. */
export const BottomBar = ({ actions }: { readonly actions: readonly AccountButtonProps[] }) => (
  <div className="flex justify-around rounded-2xl bg-surface px-2 py-1">
    {actions.map(({ icon, label, onClick }) => (
      <PressableSurface
        key={label}
        onClick={onClick}
        className="flex min-h-12 min-w-0 flex-1 flex-col items-center justify-center gap-1 rounded-xl text-12"
      >
        <Icon icon={icon} size={22} />
        <span className="max-w-full truncate">{label}</span>
      </PressableSurface>
    ))}
  </div>
);
