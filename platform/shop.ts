/** npm run shop COMMAND: what whoever runs the server does for a shop, also while it is open. */
import { existsSync, writeFileSync } from 'node:fs';
import { parseEnv } from 'node:util';
import { readConfig, readSettings, SETTINGS_FILE } from './config';
import { restoreCopy, saveCopy } from './database/copies';
import { InUse } from './database/folder-lock';
import { holdsShop } from './database/database';
import { command, Mistake } from './mistake';
import { askServer, type Order } from './operator/desk';
import { TASKS } from './operator/tasks';
import { startPlatform } from './platform';

const HELP = `npm run shop new "NAME" EMAIL     opens a shop with its first manager
npm run shop unit "NAME"          adds a unit to its business
npm run shop password EMAIL       gives out a link with which somebody chooses a new password
npm run shop admin-password       removes a forgotten administrator password
npm run shop messages             names the page with what was sent by SMS, WhatsApp and push
npm run shop save FOLDER          copies everything, also while the shop is open
npm run shop restore FOLDER       puts a copy back`;

/** The other settings are for the day on which the shop goes into the internet. */
const FIRST_SETTINGS = `# Settings of this shop. platform/README.md says what they are for.
DEMO=0
DATA_DIR=loja
#PUBLIC_URL=https://pedidos.example.com
#PROXIES=1
#MAIL_SERVER=smtps://name:password@smtp.example.com
#MAIL_FROM=Pastelaria da Lu <lu@example.com>
`;

await command(async () => {
  const [task, ...words] = process.argv.slice(2);
  const { env } = process;
  // On a new machine a copy takes the place of a new shop.
  const begins = task === 'new' || task === 'restore';
  const isFirst = begins && !env['DATA_DIR'] && !env['SETTINGS'] && !existsSync(SETTINGS_FILE);
  const { dataDir, ...config } = readConfig(isFirst ? { ...parseEnv(FIRST_SETTINGS), ...env } : readSettings());
  const [folder] = words;
  if (task === 'save' && folder) return console.log(`Saved in ${folder}\n${await saveCopy(dataDir, folder)}`);
  // It will hold the password of the mail server.
  const keepSettings = () => isFirst && writeFileSync(SETTINGS_FILE, FIRST_SETTINGS, { mode: 0o600 });
  if (task === 'restore' && folder) {
    console.log(`Restored in ${dataDir}\n${restoreCopy(folder, dataDir)}`);
    return keepSettings();
  }
  if (!task || !Object.hasOwn(TASKS, task)) throw new Mistake(HELP);
  if (task !== 'new' && !holdsShop(dataDir)) throw new Mistake(`There is no shop in ${dataDir}.`);
  const order = { task, words } as Order;
  try {
    // Nobody but this command reaches it.
    const quiet = { ...config, dataDir, port: 0, databasePorts: 0, tls: undefined, demo: false };
    const platform = await startPlatform(quiet);
    try {
      console.log(await TASKS[order.task](platform, ...words));
      keepSettings();
    } finally {
      await platform.stop();
    }
  } catch (error) {
    if (!(error instanceof InUse)) throw error;
    console.log(await askServer(dataDir, order));
  }
});
