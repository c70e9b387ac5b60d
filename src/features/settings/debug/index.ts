export { default as DebugPanel } from './DebugPanel.vue'
export { watchApp } from './watch'
