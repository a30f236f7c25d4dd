import { Component, type ReactNode } from 'react';
import { errorText, log } from '@/platform/log';
import { ErrorPage } from '../screens/ErrorPage';

interface Props {
  readonly onFailure: () => void;
  readonly children: ReactNode;
}

/** A screen that fails, or that can't be loaded, takes no other page with it. */
export class ScreenErrorBoundary extends Component<Props, { failed: boolean }> {
  override state = { failed: false };

  static getDerivedStateFromError() {
    return { failed: true };
  }

  override componentDidCatch(error: unknown) {
    log.error(errorText(error));
    this.props.onFailure();
  }

  override render() {
    if (!this.state.failed) return this.props.children;
    return <ErrorPage onRetry={() => this.setState({ failed: false })} />;
  }
}
