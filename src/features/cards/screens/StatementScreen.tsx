/*
 * Shows the statements of one card on two tabs, one for payments and one for top-ups. The selected
 * tab is the only state here, and `Statement` gets the kind and the card number to draw the rest.
 */
import { useState } from 'react';
import type { ScreenProps } from '@/navigation';
import { useText } from '@/texts';
import { NavigationBar } from '@/ui-kit/NavigationBar/NavigationBar';
import { PageFrame } from '@/ui-kit/PageFrame/PageFrame';
import { TabBar } from '@/ui-kit/Tabs/TabBar';
import { TabPages } from '@/ui-kit/Tabs/TabPages';
import { Tabs } from '@/ui-kit/Tabs/Tabs';
import type { StatementKind } from '../statements/queries';
import { Statement } from '../statements/Statement';

/** Payments and top-ups of a card by month. */
export function StatementScreen({ cardNo }: ScreenProps<'/zIzavStatementScreen'>) {
  const t = useText();
  // The statement kinds double as tab values, so a new kind also needs a tab below to be
  // reachable. The page starts with payments.
  const [kind, setKind] = useState<StatementKind>('payments');
  // Each page passes its own `visibleKind` and not the selected `kind`, so its content belongs to
  // its tab even if another one is selected.
  return (
    <PageFrame
      padding="none"
      scroll={false}
      bar={<NavigationBar title={t('assets_statementTitle')} />}
    >
      <Tabs
        tabs={[
          { value: 'payments', label: t('assets_statementConsumeTitle') },
          { value: 'topUps', label: t('assets_statementTopUpTitle') },
        ]}
        value={kind}
        onChange={setKind}
      >
        <TabBar />
        <TabPages<StatementKind>>
          {(visibleKind) => <Statement kind={visibleKind} cardNo={cardNo} />}
        </TabPages>
      </Tabs>
    </PageFrame>
  );
}
