/*
 * Shows the placeholders in three groups. `-mx-4` widens each group on both sides, because
 * placeholders such as `RowListSkeleton` bring their own side padding. `TableSkeleton` has none,
 * so it gets a `px-4` wrapper.
 */
import type { Preview } from '../preview/Preview';
import { CardGridSkeleton } from './CardGridSkeleton';
import { CardListSkeleton } from './CardListSkeleton';
import { CardSkeleton } from './CardSkeleton';
import { HeroSkeleton } from './HeroSkeleton';
import { PageSkeleton } from './PageSkeleton';
import { RowListSkeleton } from './RowListSkeleton';
import { TableSkeleton } from './TableSkeleton';

const preview: Preview = {
  'rows and table': (
    <div className="-mx-4">
      <RowListSkeleton rows={3} />
      <div className="px-4">
        <TableSkeleton />
      </div>
    </div>
  ),
  cards: (
    <div className="-mx-4">
      <CardSkeleton />
      <CardGridSkeleton />
      <CardListSkeleton cards={1} hasButton />
      <HeroSkeleton />
    </div>
  ),
  'a page': (
    <div className="-mx-4">
      <PageSkeleton />
    </div>
  ),
};

export default preview;
