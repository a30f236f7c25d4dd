/**
 * The domain failover hands itself in here, at start-up. It needs no say in where a request
 * goes: the address is built from the configuration in force at the moment of sending.
 */
export interface RoutingPort {
  /** Nothing came back from this address: no connection, or no answer in time. */
  reportFailure(address: string): void;
}

let port: RoutingPort = { reportFailure() {} };

export const provideRouting = (routing: RoutingPort) => {
  port = routing;
};

export const routingPort = () => port;
