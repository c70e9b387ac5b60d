interface Choice {
  media: 'image' | 'video'
  /** Opens this camera directly, if the phone has one. */
  camera?: 'back' | 'front'
  several: boolean
}

let chooser: HTMLInputElement | undefined

/** Opens the phone's file chooser. Returns an empty list when the user cancels. */
export function chooseFiles({ media, camera, several }: Choice): Promise<File[]> {
  chooser?.remove()
  const input = chooser = document.createElement('input')
  input.type = 'file'
  input.accept = `${media}/*`
  input.multiple = several
  input.hidden = true
  if (camera) input.capture = camera === 'front' ? 'user' : 'environment'
  document.body.append(input) // Some web views drop a chooser that isn't in the document.

  return new Promise(resolve => {
    input.onchange = () => resolve([...input.files ?? []])
    input.oncancel = () => resolve([])
    input.click()
  })
}
