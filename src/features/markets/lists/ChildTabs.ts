import { type MarketTab, tabLabels } from '@/data/markets/tabs';

/** A tab of the market screen, with those below it. */
export interface ChildTabs {
  readonly parent: MarketTab;
  /** The one of its children that is shown; itself where it has none. */
  readonly shown: MarketTab;
  readonly onChoose: (childId: number) => void;
}

/** For the kit's tabs. */
export const childTabs = ({ parent, shown, onChoose }: ChildTabs) => ({
  tabs: tabLabels(parent.children),
  value: String(shown.id),
  onChange: (id: string) => onChoose(Number(id)),
});

export const childWithId = (parent: MarketTab, id: string): MarketTab | undefined =>
  parent.children.find((child) => String(child.id) === id);
