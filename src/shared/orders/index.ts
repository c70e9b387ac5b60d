export { default as OrderPage } from './OrderPage.vue'
export { stateColumn, type OrderState } from './stateColumn'
export { useTicked, type Ticked } from './useTicked'
