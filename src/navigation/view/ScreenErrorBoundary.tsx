import { QueryClientContext } from '@tanstack/react-query';
import { Component, type ContextType, type ReactNode } from 'react';
import { isLoadFailure } from '@/lib/markSettled';
import { errorText, log } from '@/platform/log';
import { forgetKeptAnswers } from '@/platform/storage';
import { ErrorPage } from '../screens/ErrorPage';

interface Props {
  readonly onFailure: () => void;
  readonly children: ReactNode;
}

/** A screen that fails, or that can't be loaded, takes no other page with it. */
export class ScreenErrorBoundary extends Component<
  Props,
  { failed: boolean; wasRetried: boolean }
> {
  static override contextType = QueryClientContext;
  declare context: ContextType<typeof QueryClientContext>;
  override state = { failed: false, wasRetried: false };

  static getDerivedStateFromError() {
    return { failed: true };
  }

  override componentDidCatch(error: unknown) {
    log.error(errorText(error));
    // What it failed over may be among them, and would stop the next try and the next start too.
    if (!isLoadFailure(error)) void forgetKeptAnswers();
    this.props.onFailure();
  }

  private readonly retry = () => {
    this.context?.removeQueries({ type: 'inactive' });
    this.setState({ failed: false, wasRetried: true });
  };

  override render() {
    const { failed, wasRetried } = this.state;
    return failed ? (
      <ErrorPage wasRetried={wasRetried} onRetry={this.retry} />
    ) : (
      this.props.children
    );
  }
}
