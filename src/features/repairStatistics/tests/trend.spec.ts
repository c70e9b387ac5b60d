import { expect, test } from '../../../../tests/fixture'
import { answer, homeCard, onTop } from '../../../../tests/touch'

/** The simulated mill has to generate the tasks of a whole year, which takes several seconds. */
const aYear = { timeout: 15_000 }

test('the park manager compares the mills month by month, in both charts at once', async ({ signIn }) => {
  const phone = await signIn('yqz')
  await (await homeCard(phone, 'HomeRepairStatistics/YQZ')).getByRole('button', { name: '趋势分析' }).tap()
  const [reported, mended] = ['报修趋势', '修好趋势'].map(title => onTop(phone).locator('section').filter({ hasText: title }))
  const mill = (name: string) => reported!.getByRole('button', { name })
  await expect(mended!.getByRole('button', { name: '月' })).toHaveText(['1月', '2月', '3月', '4月', '5月', '6月'], aYear)

  await mill('纺一厂').tap()
  await mill('纺二厂').tap()
  await expect(mended!.getByRole('button', { name: '厂', pressed: true })).toHaveText(['纺三厂'])
  await mill('纺三厂').tap() // Hiding the last visible mill would leave the chart empty, so all mills appear again.
  await expect(mended!.getByRole('button', { name: '厂', pressed: true })).toHaveCount(3)

  await onTop(phone).locator('header [aria-haspopup]').tap()
  await answer(phone, '2024年')
  await expect(mended!.getByRole('button', { name: '月' })).toHaveCount(12, aYear)
  await expect(mended!.getByRole('button', { name: '厂', pressed: true })).toHaveCount(3)
})
