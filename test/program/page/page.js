const noter = (evenement) => document.getElementById('journal').append(`${evenement}\n`)

setInterval(() => {
  document.getElementById('compteur').value++
}, 100)
document.getElementById('fermer').onclick = () => hostBridge.window.close()
document.addEventListener('visibilitychange', () => noter(document.visibilityState))
addEventListener('focus', () => noter('focus'))
addEventListener('blur', () => noter('blur'))
addEventListener('keydown', ({ key }) => noter(key))
