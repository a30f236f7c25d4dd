import { QueryClientContext } from '@tanstack/react-query';
import { Component, type ContextType, type ReactNode } from 'react';
import { isScriptLoadError } from '@/lib/scriptLoading';
import { describeError, log } from '@/platform/log';
import { clearCachedResponses } from '@/platform/storage';
import { ErrorPage } from '../screens/ErrorPage';

interface Props {
  readonly onFailure: () => void;
  readonly children: ReactNode;
}

/** Shows an error page if a screen fails or can't be loaded. The other pages keep working. */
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
    log.error(`Displaying a screen failed: ${describeError(error)}`);
    // A stored response may have caused the error, and would cause it again on the next attempt and
    // after a restart.
    if (!isScriptLoadError(error)) void clearCachedResponses();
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
