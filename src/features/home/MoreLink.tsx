import { ChevronRight } from 'lucide-react';
import { useText } from '@/texts';
import { Icon } from '@/ui-kit/Icon';
import { PressableSurface } from '@/ui-kit/PressableSurface/PressableSurface';

/** Link below the first rows of a list. Opens the full list. */
export function MoreLink({ onClick }: { readonly onClick: () => void }) {
  const t = useText();
  return (
    <PressableSurface
      onClick={onClick}
      className="mx-auto mt-1 flex h-11 items-center gap-1 rounded-lg px-4 text-12 text-secondary"
    >
      {t('home_messageViewMore')}
      <Icon icon={ChevronRight} size={14} />
    </PressableSurface>
  );
}
