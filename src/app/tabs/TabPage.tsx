import { Suspense, use } from 'react';
import { type MainTab, ScreenErrorBoundary } from '@/navigation';
import { forgetTab, loadTab, type TabRequest } from './tabScreens';

interface TabPageProps {
  readonly name: MainTab;
  readonly request: TabRequest | null;
}

/** A tab that fails takes none of the others with it. */
export function TabPage({ name, request }: TabPageProps) {
  return (
    <ScreenErrorBoundary onFailure={() => forgetTab(name)}>
      <Suspense>
        <TabScreen name={name} request={request} />
      </Suspense>
    </ScreenErrorBoundary>
  );
}

function TabScreen({ name, request }: TabPageProps) {
  const Screen = use(loadTab(name));
  return <Screen request={request} />;
}
