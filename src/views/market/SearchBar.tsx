import { Search } from 'lucide-react';
import { push } from '@/navigation';
import { useText } from '@/texts';
import { Icon } from '@/ui-kit/Icon';
import { PressableSurface } from '@/ui-kit/PressableSurface/PressableSurface';

/** Looks like a search field, and leads to the page that has one. */
export function SearchBar() {
  const t = useText();
  return (
    <PressableSurface
      onClick={() => push('/searchScreen')}
      className="flex h-10 min-w-0 flex-1 items-center gap-2 rounded-full bg-fill px-4 text-14 text-hint"
    >
      <Icon icon={Search} size={18} />
      {t('common_homeSearch')}
    </PressableSurface>
  );
}
