/*
 * Offers the two kinds of food as tabs, Uyghur first, labelled through a getter.
 */
import { useTabs } from '@/kit'
import { t } from '@/texts'
import type { Food } from '../model'

export const useFood = () =>
  useTabs<Food>(() => [
    { value: '2', label: t('mylife_module.UyghurFood') },
    { value: '1', label: t('mylife_module.ChineseFood') },
  ])
