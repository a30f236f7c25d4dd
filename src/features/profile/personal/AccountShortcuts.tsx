import { ChevronRight } from 'lucide-react';
import { groupByCategory, type QuickEntry } from '@/data/quickEntries';
import { push } from '@/navigation';
import { useText } from '@/texts';
import { Card } from '@/ui-kit/Card/Card';
import { Icon } from '@/ui-kit/Icon';
import { ListRow } from '@/ui-kit/ListRow/ListRow';
import { PressableSurface } from '@/ui-kit/PressableSurface/PressableSurface';
import { accountServices, fallbackServices } from './services';
import { EntryGrid, ServiceGrid } from './tiles';

/** Number of categories shown as common functions: the first ones in the exchange's order. */
const COMMON_CATEGORIES = 2;

/**
 * Shortcuts to common functions, followed by the pages about the account, such as security and
 * settings.
 */
export function AccountShortcuts({ all }: { readonly all: readonly QuickEntry[] }) {
  const t = useText();
  const common = groupByCategory(all)
    .slice(0, COMMON_CATEGORIES)
    .flatMap(({ entries }) => entries);
  return (
    <>
      <Card className="px-3 pt-4 pb-1">
        <h2 className="mb-2 px-1 font-semibold text-14">{t('mine_commonFunctions')}</h2>
        {common.length > 0 ? (
          <EntryGrid entries={common} />
        ) : (
          <ServiceGrid services={fallbackServices} />
        )}
        <PressableSurface
          onClick={() => push('/quickEntry')}
          className="mt-1 flex min-h-11 w-full items-center justify-center gap-1 rounded-lg text-12 text-secondary"
        >
          {t('home_moreServices')}
          <Icon icon={ChevronRight} size={14} />
        </PressableSurface>
      </Card>
      {/* `fallbackServices` already contain `accountServices`. */}
      {common.length > 0 && (
        <div className="divide-y overflow-clip rounded-xl bg-surface">
          {accountServices.map(({ icon, label, open }) => (
            <ListRow
              key={label}
              leading={<Icon icon={icon} className="text-secondary" />}
              title={t(label)}
              onClick={open}
            />
          ))}
        </div>
      )}
    </>
  );
}
