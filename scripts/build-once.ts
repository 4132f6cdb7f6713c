/** Builds the app, unless nothing has changed since it was built. */
import { execSync } from 'node:child_process';
import { isBuilt } from './is-built';

if (!isBuilt()) execSync('npm run build', { stdio: 'inherit' });
