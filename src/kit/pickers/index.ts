export { toMachinePickerOptions, toSimplePickerOptions, type MachineOption } from './options'
export { default as ZELMachinePickerPopup } from './ZELMachinePickerPopup.vue'
export { default as ZELStaffPicker } from './ZELStaffPicker.vue'
