import { type MarketTab, toTabOptions } from '@/data/markets/tabs';

/** Tab of the market page, with its child tabs. */
export interface ChildTabs {
  readonly parent: MarketTab;
  /** The displayed child, or `parent` if it has no children. */
  readonly selected: MarketTab;
  readonly onChoose: (childId: number) => void;
}

/** Returns the props for `Tabs`. */
export const childTabsProps = ({ parent, selected, onChoose }: ChildTabs) => ({
  tabs: toTabOptions(parent.children),
  value: String(selected.id),
  onChange: (id: string) => onChoose(Number(id)),
});

export const childWithId = (parent: MarketTab, id: string): MarketTab | undefined =>
  parent.children.find((child) => String(child.id) === id);
