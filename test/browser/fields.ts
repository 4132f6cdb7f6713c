import { expect, type Locator } from '@playwright/test';

/** Chooses in a field that opens a list of options; where several can be chosen, ticks these as well. */
export async function choose(screen: Locator, field: string, ...options: string[]): Promise<void> {
  await screen.locator(`ion-select[formcontrolname=${field}]`).click();
  const list = screen.page().locator('ion-action-sheet, ion-alert');
  for (const name of options) await list.getByRole('radio', { name }).or(list.getByRole('checkbox', { name })).click();
  const ok = list.getByRole('button', { name: /^ok$/i });
  if (await ok.count()) await ok.click();
  await expect(list).toHaveCount(0);
}
