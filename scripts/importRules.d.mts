interface Import {
  /** Path in the project, with "/" and a file extension. Not set for a package. */
  readonly path?: string;
  readonly package?: string;
  readonly kind: 'run' | 'lazy' | 'type';
}

type Modules = ReadonlyMap<string, readonly Import[]>;

export function readModules(root: string): Modules;
export function modulesFrom(
  modules: Modules,
  start: string,
  options?: { withLazy?: boolean },
): ReadonlySet<string>;
export function findImportFaults(modules: Modules): string[];
