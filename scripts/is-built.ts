import { globSync, statSync } from 'node:fs';

/** Whether the last step of a build is younger than everything that it was made of. */
export function isBuilt(): boolean {
  const built = statSync('dist/index.html.br', { throwIfNoEntry: false })?.mtimeMs ?? 0;
  const sources = globSync(['app/**', 'angular.json', 'package-lock.json'], { exclude: ['**/*.spec.ts'] });
  return sources.every((file) => statSync(file).mtimeMs < built);
}
